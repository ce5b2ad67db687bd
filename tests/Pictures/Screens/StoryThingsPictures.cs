using System.Numerics;
using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Takes screenshots of what the story leaves on the wagon and on the map, and of the things in the places that answer
/// a tap.
/// </summary>
static class StoryThingsPictures
{
    public static void Render(Album album)
    {
        var game = album.Game;
        TestShop.Fill();
        PlayStory();

        game.FastForwardTo(SceneLoader.MAP_SCENE).Play(1);
        album.Take("StoryThings-Map");

        game.FastForwardTo("Harbour").UntilPhase(LocationStateType.OpeningPhase);
        Hover(game, "goose");
        album.Take("StoryThings-Goose", after: 0.6f);
        game.OpenShop().Play(3);
        album.Take("StoryThings-Wagon");
        RenderSpeaker(album);

        Date.Today.SetDate(new(5, 3, 1));
        GameState.SetString("$signWord", "BackSoon");
        GameState.SetBool("$wrenKeepsHat", false);
        game.FastForwardTo("Park").UntilPhase(LocationStateType.OpeningPhase);
        Hover(game, "snowman");
        album.Take("StoryThings-Snowman", after: 0.6f);
    }

    static void RenderSpeaker(Album album)
    {
        var snippet = CMSManager.Get<DialogSnippet>("snippet_Ada_Name");
        snippet.priority = 1000;
        snippet.appearTime = AppearTime.First;
        snippet.appearCondition = new();
        TestCrowd.Invite(0);
        Location.Current!.StartVisitorPhase();
        album.Game.Until(() => DialogManager.Instance!.IsPlaying(snippet));
        album.Take("StoryThings-Speaker", after: 3);
        DialogManager.Instance!.dialogueRunner.Stop();
        album.Take("StoryThings-Browsing", after: 2);
    }

    static void PlayStory()
    {
        foreach (string scene in new[] { "Pim_Dog", "Isolde_Unfold" })
            CMSManager.Get<DialogSnippet>($"snippet_{scene}").SetOccured();
        foreach (string flag in new[] { "$fernRibbon", "$oneUmbrellaSmaller", "$purserAboard", "$wrenKeepsHat" })
            GameState.SetBool(flag, true);

        CMSManager.Get<Challenge>("challenge_Home").SetOccured(Challenge.OC_STAMP_COLLECTED);
        CMSManager.Get<Letter>("letter_HarbourMaster1").SetOccured(Letter.OC_RECEIVED);
        GameState.SetString("$keyTurner", "All");
        GameState.SetString("$signWord", "PleaseAsk");
        GameState.SetString("$mapFlap", "Breakfast");
        Date.Today.Add(2);

        var fern = CMSManager.Get<EquipableItem>("item_Fern");
        fern.AddToOwnedSilent();
        fern.PlaceAt(CMSManager.Get<SlotReference>("slot_Top3"));
    }

    static void Hover(GameHost game, string thing)
    {
        var handle = World.GetAll<InteractableObject>().Single(one => one.Object.Name == thing);
        var centre = handle.Object.Get<BoxCollider>()!.Bounds.Centre;
        SimulatedInput.MoveMouseTo(MainCamera.camera!.ToViewport(centre).AsVector2() * Screen.Size);
        game.Play(0.2f);
    }
}
