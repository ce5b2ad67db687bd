using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Taps what answers in the places and on the wagon, on quiet shop days.</summary>
public sealed class TappedThingsTests : IDisposable
{
    readonly GameHost game = new() { FrameSeconds = 1 / 20f };

    public TappedThingsTests()
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        TestCrowd.PrepareDay(Weather.Sunny);
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("Harbour", 1, "goose", "snippet_Goose_Greet")]
    [InlineData("Park", 1, "bandstand", "snippet_Bandstand_Knock")]
    [InlineData("Park", 3, "snowman", "snippet_Snowman_Lend")]
    [InlineData("University", 2, "signpost", "snippet_Signpost_Ask")]
    [InlineData("Wrenfold", 1, "oak-door", "snippet_Oak_Knock")]
    public void A_thing_in_a_place_grows_under_the_pointer_and_speaks_when_it_is_clicked(
        string place, int season, string thing, string snippet)
    {
        Date.Today.SetDate(new(5, season, 1));
        game.GoTo(place).UntilPhase(LocationStateType.OpeningPhase).Play(1);
        var handle = World.GetAll<InteractableObject>().Single(one => one.Object.Name == thing);

        var position = GetScreenPosition(handle.Object);
        SimulatedInput.MoveMouseTo(position);
        game.Play(0.5f);
        Assert.Equal(1.08f, handle.ParentObject.LocalScale.X, 3);

        game.Click(position);
        Assert.Equal(snippet, DialogManager.Instance!.currentDialogSnippet?.name);
    }

    [Fact]
    public void The_sign_of_a_thing_behind_the_counters_of_the_genres_stands_beside_them()
    {
        SettingID.UpscaleUI.TrySetValue(true);
        game.GoTo("MarketSquare").UntilPhase(LocationStateType.OpeningPhase).Play(1);
        var stall = World.GetAll<InteractableObject>().Single(static one => one.Object.Name == "pear-stall");
        SimulatedInput.MoveMouseTo(GetScreenPosition(stall.Object));
        game.Play(0.5f);

        var sign = GameHost.Find<UIObject>("interaction bubble").GetAll<Image>()[0];
        var counters = World.GetAll<GenrePlates>(activeOnly: true).Single();
        Assert.True(GetEdge(sign, sign.Rectangle.X) >= GetEdge(counters, counters.Rectangle.Right));

        static float GetEdge(UIObject element, float x) => element.LocalToCanvas(new Vector2(x, 0)).X;
    }

    [Theory]
    [InlineData("MarketSquare", "pear-stall", "snippet_PearSeller_Greet")]
    [InlineData("OldTheatre", "understudy-mark", "snippet_Understudy_Line")]
    public void Whoever_stands_in_a_place_has_an_answer(string place, string thing, string snippet)
    {
        var answer = CMSManager.Get<DialogSnippet>(snippet);
        game.GoTo(place).UntilPhase(LocationStateType.OpeningPhase).Play(1);
        Assert.False(answer.HasOccuredToday(Date.Today));

        var handle = World.GetAll<InteractableObject>().Single(one => one.Object.Name == thing).Object;
        game.Click(GetScreenPosition(handle)).Until(() => answer.HasOccuredToday(Date.Today));
    }

    [Theory]
    [InlineData("Harbour", "wagonObject_Wren", "wagonObject_Wren", "event_OnClickedAllDoorsToClose")]
    [InlineData("Park", "duck-pond", "duck-family", "event_Noon")]
    [InlineData("Wrenfold", "oak-door", "oak-door", "event_BookshopOpened")]
    public void What_moves_at_some_hours_rests_where_it_did_if_it_is_also_tapped(
        string place, string thing, string piece, string hour)
    {
        game.GoTo(place).UntilPhase(LocationStateType.OpeningPhase).Play(1);
        var handle = World.GetAll<InteractableObject>().Single(one => one.Object.Name == thing);
        var moving = handle.ParentObject.Name == piece ? handle.ParentObject : handle.ParentObject.Find(piece)!;
        var rest = GetCorner();

        Action[] moves = [handle.ClickTween, () => ScriptableEvent.TryInvoke(hour)];
        foreach (var (first, second) in ((Action, Action)[])[(moves[0], moves[1]), (moves[1], moves[0])])
        {
            first();
            game.Until(() => Vector3.Distance(rest, GetCorner()) > 0.05f);
            second();
            game.Play(6);
            Assert.Equal(0, Vector3.Distance(rest, GetCorner()), 3);
        }

        Vector3 GetCorner() => moving.LocalPosition + Vector3.Transform(Vector3.One, moving.LocalRotation);
    }

    [Fact]
    public void A_character_who_is_tapped_says_what_is_best_at_that_moment_and_counts_as_met()
    {
        var speaker = CMSManager.Get<Character>("char_Wagon");
        game.GoTo("Park").UntilPhase(LocationStateType.OpeningPhase).Play(1);
        var interaction = new Interaction { size = Vector3.One, verb = "Tap_Pat", character = speaker };
        World.Add(interaction.CreateHandle("speaker")).Get<InteractableObject>()!.ClickTween();

        var best = speaker.GetDialogSnippet(DialogContext.FromCurrentTime(DialogLayer.ClickedByPlayer));
        Assert.NotNull(best);
        Assert.Same(best, DialogManager.Instance!.currentDialogSnippet);
        Assert.True(speaker.TryGetOccurence(Character.OC_MET, out _));
    }

    [Fact]
    public void A_piece_of_what_comes_and_goes_can_be_tapped_while_it_is_there()
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([.. ContentFiles.Read("assets", "*.json"), ("feast.json", """
            [ { "kind": "ScriptableToggle", "name": "toggle_Feast" },
              { "kind": "SceneObjectContentAtom", "name": "sceneObject_Feast", "sceneName": "Park", "model": "FoldOpen",
                "conditional": { "kind": "ScriptableToggleCondition", "scriptableToggle": "toggle_Feast" } },
              { "kind": "PlaceInteraction", "name": "interaction_Feast", "sceneName": "Park", "piece": "fold-book",
                "interaction": { "size": [1, 1, 1], "verb": "Tap_Pat" } } ]
            """)]);
        string[] added = ["toggle_Feast", "sceneObject_Feast", "interaction_Feast"];
        CMSManager.BuildCMSTree([.. CMSManager.AllAssets, .. added.Select(name => loader.Assets[name])]);
        var feast = (ScriptableToggle)loader.Assets["toggle_Feast"];
        game.GoTo("Park").UntilPhase(LocationStateType.OpeningPhase);

        foreach (bool isFeast in (bool[])[false, true, false])
        {
            feast.SetState(isFeast);
            game.Play(0.2f);
            Assert.Equal(isFeast, World.GetAll<InteractableObject>().Any(static one => one.Object.Name == "fold-book"));
        }
    }

    [Fact]
    public void The_story_puts_things_on_the_wagon_and_takes_them_away_again()
    {
        game.GoTo("Harbour").UntilPhase(LocationStateType.OpeningPhase).Play(0.2f);
        Assert.Equal(["wagonObject_Wren"], GetThings());

        CMSManager.Get<DialogSnippet>("snippet_Pim_Dog").SetOccured();
        GameState.SetBool("$purserAboard", true);
        GameState.SetBool("$wrenKeepsHat", true);
        GameState.SetString("$signWord", "PleaseAsk");
        game.Play(0.2f);
        Assert.Equal(
            ["wagonObject_Dog", "wagonObject_PurserOnCounter", "wagonObject_SignPleaseAsk", "wagonObject_WrenInHat"],
            GetThings());

        // What stands on the counter leaves no room for a cat.
        CMSManager.Get<EquipableItem>("item_Globe").PlaceAt(CMSManager.Get<SlotReference>("slot_Top4"));
        GameState.SetBool("$wrenKeepsHat", false);
        game.Play(0.2f);
        Assert.Equal(
            ["wagonObject_Dog", "wagonObject_PurserOnPorch", "wagonObject_SignPleaseAsk", "wagonObject_Wren"],
            GetThings());
    }

    [Fact]
    public void The_dog_can_be_patted_with_the_gamepad()
    {
        CMSManager.Get<DialogSnippet>("snippet_Pim_Dog").SetOccured();
        using var gamepad = new SimulatedGamepad();
        game.GoTo("Harbour").UntilPhase(LocationStateType.OpeningPhase).Play(1);
        var dog = World.GetAll<InteractableObject>().Single(one => one.Object.Name == "wagonObject_Dog");
        int pats = 0;
        dog.OnClick += () => pats++;

        game.Press(gamepad, GamepadElement.DPadDown);
        dog.Object.Get<NavigatableElement3D>()!.SetSelected();
        game.Press(gamepad, GamepadElement.South);
        Assert.Equal(1, pats);
    }

    [Theory]
    [InlineData("wagonObject_Wren", "mouse")]
    [InlineData("wagonObject_Wren", "finger")]
    [InlineData("wagonObject_Wren", "key")]
    [InlineData("wagonObject_Wren", "gamepad")]
    [InlineData("goose", "mouse")]
    [InlineData("Open_left", "mouse")]
    [InlineData("gull-alarm", "mouse")]
    public void An_effect_of_the_content_can_wait_for_a_tap_on_a_thing(string thing, string device)
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([.. ContentFiles.Read("assets", "*.json"), ("taps.json", $$"""
            [ { "kind": "GameVariable", "name": "$taps" },
              { "kind": "ContentGameplayEffect", "name": "effect_Taps", "gameplayEffect": { "iTriggerEffectPairs": [
                  { "kind": "TriggerEffectPair",
                    "triggerMechanism": { "kind": "When",
                      "when": { "kind": "OnClickAction", "objectName": "{{thing}}" } },
                    "effects": [{ "kind": "AddToInt", "id": "$taps" }] } ] } },
              { "kind": "ComponentSet", "name": "components_Tappable", "objects": ["gull-alarm"], "components": [
                  { "kind": "BoxCollider", "Size": [1, 1, 1], "Centre": [0, 0.8, 0] }, "SelectableObject" ] } ]
            """)]);
        CMSManager.BuildCMSTree([.. CMSManager.AllAssets, loader.Assets["components_Tappable"]]);
        ((ContentGameplayEffect)loader.Assets["effect_Taps"]).Setup();

        using var gamepad = new SimulatedGamepad();
        game.GoTo("Harbour").UntilPhase(LocationStateType.OpeningPhase).Play(1);
        var handle = World.GetAll<SelectableObject>(activeOnly: true).Single(one => one.Object.Name == thing).Object;
        if (device is "mouse") game.Click(GetScreenPosition(handle));
        if (device is "finger") game.Tap(GetScreenPosition(handle));
        if (device is "key")
        {
            game.Press(Key.Down);
            handle.Get<NavigatableElement3D>()!.SetSelected();
            game.Press(Key.Enter);
        }
        if (device is "gamepad")
        {
            game.Press(gamepad, GamepadElement.DPadDown);
            handle.Get<NavigatableElement3D>()!.SetSelected();
            game.Press(gamepad, GamepadElement.South);
        }
        Assert.Equal(1, GameState.GetInt("$taps", 0));
    }

    [Fact]
    public void What_the_player_does_with_a_thing_can_call_others()
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([("taps.json", """
            [ { "kind": "ScriptableToggle", "name": "toggle_Tapped" },
              { "kind": "ScriptableToggle", "name": "toggle_Taken" },
              { "kind": "EquipableItem", "name": "item_Feather", "icon": "wren",
                "gameplayEffect": { "localizableName": "feather" } },
              { "kind": "WagonObject", "name": "wagonObject_Hat", "model": "felt-hat", "marker": "porch", "interaction":
                  { "size": [1, 1, 1], "verb": "Tap_Pat",
                    "collectibleItem": "item_Feather", "deactivationEffect": "pear",
                    "OnSelected": "lamp.Active true", "OnDeselected": "lamp.Active false",
                    "OnClick": ["bell.Active false", "toggle_Tapped.SetState true"],
                    "OnCollected": "toggle_Taken.SetState true" } } ]
            """)]);
        SceneObject lamp = new("lamp") { Active = false }, bell = new("bell");
        var hat = new SceneObject("hat");
        World.Add(new SceneObject
        {
            Components = [new SceneObjectSpawner("Nowhere", ModelLibrary.Moods.CreateMood("noon"))],
            Children = [lamp, bell, hat],
        });
        var handle = hat.Add(((WagonObject)loader.Assets["wagonObject_Hat"]).interaction!.CreateHandle("handle"));
        var focus = handle.Get<InteractableObject>()!;

        focus.SelectTween();
        Assert.True(lamp.Active);
        focus.DeselectTween();
        Assert.False(lamp.Active);

        focus.ClickTween();
        Assert.False(bell.Active || hat.Active);
        Assert.All(loader.Assets.Values.OfType<ScriptableToggle>(), static toggle => Assert.True(toggle.on));
        Assert.NotNull(hat.Parent!.Find("pear"));
    }

    static string[] GetThings() =>
    [
        .. from atom in CMSManager.GetAtomsOfType<WagonObject>()
           where World.Get<Wagon>()!.Find(atom.name, activeOnly: true) is not null
           orderby atom.name
           select atom.name,
    ];

    static Vector2 GetScreenPosition(SceneObject handle)
    {
        var centre = handle.Get<BoxCollider>()!.Bounds.Centre;
        return MainCamera.camera!.ToViewport(centre).AsVector2() * Screen.Size;
    }
}
