using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Uses all that answers in the places as players do who have only a gamepad or only a touch screen.</summary>
public sealed class ThingsInReachTests : IDisposable
{
    const float FingerSize = 0.065f;            // in screen heights: 7 mm on a small tablet

    readonly GameHost game = new() { FrameSeconds = 1 / 20f };
    readonly HashSet<string> readVerbs = [];

    public ThingsInReachTests()
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        TestCrowd.Invite(0);
        game.OnFrame += () => readVerbs.UnionWith(
            World.Get<NavigatableOutline>()!.GetAll<Label>(activeOnly: true).Select(static label => label.ShownText));
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(PlayerDevice.Gamepad, false)]
    [InlineData(PlayerDevice.Gamepad, true)]
    [InlineData(PlayerDevice.Touch, false)]
    [InlineData(PlayerDevice.Touch, true)]
    public void Whatever_answers_in_any_place_can_be_used_before_and_after_the_doors_open(
        PlayerDevice device, bool isOpen)
    {
        using var player = Player.Create(device, game);
        var things = CMSManager.GetAtomsOfType<PlaceInteraction>().ToList();
        PutOut(things);
        int year = 0;
        foreach (string place in GameScenes.Places)
        {
            for (int season = 0; season < Date.SEASONS && things.Exists(thing => thing.sceneName.Is(place)); season++)
            {
                Date.Today.SetDate(new(5, season, ++year));      // a date has only one shop day
                TestCrowd.PrepareDay(Weather.Sunny);
                game.GoTo(place).UntilPhase(LocationStateType.OpeningPhase).Play(1);
                if (isOpen) OpenForLong(player);
                things.RemoveAll(thing => TryUse(thing, player, device));
            }
        }
        Assert.Empty(things);
    }

    /// <summary>Has all that comes and goes there on every day, if something in it answers.</summary>
    static void PutOut(List<PlaceInteraction> things)
    {
        foreach (var prop in CMSManager.GetAtomsOfType<SceneObjectContentAtom>())
        {
            var pieces = ModelLibrary.Recipes.GetLines(prop.model.Name, "piece").Select(static line => line.Words[0]);
            if (things.Exists(thing => pieces.Contains(thing.piece))) prop.conditional = (Condition)true;
        }
    }

    void OpenForLong(Player player)
    {
        BookShop.Instance!.delayBeforeClosing = 1000;       // no visitors come, so it would close at once
        player.OpenDoors();
        game.Play(2);
    }

    /// <summary>Uses a thing, and checks that it answers. Returns false if it is not there in this season.</summary>
    bool TryUse(PlaceInteraction thing, Player player, PlayerDevice device)
    {
        var used = World.GetAll<InteractableObject>(activeOnly: true).Find(one => one.Object.Name == thing.piece);
        if (used is null) return false;

        var size = used.Object.Get<NavigatableElement3D>()!.GetViewportRect().Size * Screen.Size / Screen.Size.Y;
        Assert.True(MathF.Min(size.X, size.Y) > FingerSize, $"{thing.piece} is too small for a finger: {size}");

        int answers = 0;
        used.OnClick += () => answers++;
        readVerbs.Clear();
        int logLength = LogReceiver.GetLog().Length;
        player.Use(used.Object);
        game.Play(0.5f);
        Assert.True(answers == 1, $"{thing.piece} has answered {answers} times");
        Assert.DoesNotContain("is not there", TestLog.GetLinesSince(logLength));
        if (device is PlayerDevice.Gamepad) Assert.Contains(thing.interaction.verb.GetProperty(), readVerbs);
        if (thing.interaction.collectibleItem is { } find) Assert.True(find.IsOwned && !used.ParentObject.Active);

        DialogManager.Instance!.dialogueRunner.Stop();
        game.Play(1);
        return true;
    }
}
