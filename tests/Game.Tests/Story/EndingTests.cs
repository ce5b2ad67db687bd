/*
 * Plays the dialogue Isolde_Unfold in the running game, once to its end and once cut off by a
 * reload, and checks cutscene, wagon and main menu around it. Both tests start the node on the
 * shared dialogue runner, read on through ReadUntil until the track director plays, and then let
 * the cutscene run. Another test only evaluates the condition of a scene object. CollectError
 * listens to the log from the constructor until Dispose and fills the faults that the cutscene
 * tests expect to be empty.
 */
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Plays the day on which the village of Wrenfold is opened.</summary>
public sealed class EndingTests : IDisposable
{
    readonly GameHost game = new() { FrameSeconds = 1 / 20f };
    readonly List<string> faults = [];

    public EndingTests()
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        TestCrowd.PrepareDay(Weather.Sunny);
        GameState.SetBool("$wrenfoldOpen", false);
        GameState.SetBool("$wagonHome", false);
        Log.OnLine += CollectError;
    }

    static SceneObject Wagon => World.Get<Wagon>()!;

    public void Dispose()
    {
        // The event belongs to Log and not to this object, so the handler would outlive the test
        // if it stayed attached.
        Log.OnLine -= CollectError;
        game.Dispose();
    }

    [Fact]
    public void The_fold_becomes_the_village_during_the_dialogue_and_the_shop_opens_there()
    {
        game.GoTo("Wrenfold").UntilPhase(LocationStateType.OpeningPhase);
        Assert.Equal(GetPitch("Fold"), Wagon.Position);

        var director = TimeLineManager.GetTrackDirector(0)!;
        using var mouse = new MousePlayer(game);
        var player = new StoryPlayer(game, mouse, new(1));
        DialogManager.Instance!.dialogueRunner.StartDialogue("Isolde_Unfold");
        ReadUntil(player, () => director.IsPlaying);

        // Whatever is built anew in another language stands as the cutscene goes on.
        game.Play(5);
        Assert.True(CutsceneCamera.IsActive);
        // Neither a pop-up nor the location's own screen may be active while the cutscene camera
        // is.
        Assert.DoesNotContain(
            World.GetAll<LocalUIManager>(activeOnly: true),
            static screen => screen is IPopUpDisplay or LocationUIManager);
        _ = LocalizationManager.Setup("de");
        ReadUntil(player, () => !DialogManager.IsDialogRunning);
        Assert.False(CutsceneCamera.IsActive || director.IsPlaying || UIManager.fadeToBlackPanel.Active);
        Assert.Equal(GetPitch("Wrenfold"), Wagon.Position);

        game.OpenShop().UntilPhase(LocationStateType.VisitorPhase);
        Assert.Empty(faults);
    }

    [Fact]
    public void The_ships_cat_is_not_asleep_at_the_Harbour_while_she_sits_in_the_shop_with_the_key()
    {
        var cat = CMSManager.Get<SceneObjectContentAtom>("sceneObject_ShipsCat");
        GameState.SetBool("$purserAboard", false);
        Assert.True(cat.conditional.Evaluate());

        GameState.SetBool("$purserAboard", true);
        Assert.False(cat.conditional.Evaluate());
    }

    [Fact]
    public void A_game_that_is_left_during_the_cutscene_finds_the_page_still_shut()
    {
        game.GoTo("Wrenfold").UntilPhase(LocationStateType.OpeningPhase);
        DialogManager.Instance!.dialogueRunner.StartDialogue("Isolde_Unfold");
        using var mouse = new MousePlayer(game);
        ReadUntil(new(game, mouse, new(1)), () => TimeLineManager.GetTrackDirector(0)!.IsPlaying);
        // Shorter than the Play(5) after which the other test still finds the cutscene camera
        // active, so the reload falls in the middle of the cutscene.
        game.Play(4);

        GameResetter.ReloadGame(SceneLoader.MAIN_MENU_SCENE);
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Assert.False(CutsceneCamera.IsActive);
        Assert.Empty(faults);
    }

    static System.Numerics.Vector3 GetPitch(string place) =>
        ModelLibrary.Recipes.GetMarker(place, "wagon").Position;

    /// <summary>
    /// The condition is checked before each step, so nothing is read if it already holds. The loop
    /// has no limit of its own.
    /// </summary>
    void ReadUntil(StoryPlayer player, Func<bool> condition)
    {
        while (!condition()) player.ReadOn();
    }

    void CollectError(LogLevel level, string line)
    {
        // Any level other than Message and Warning counts as a fault.
        if (level is not (LogLevel.Message or LogLevel.Warning)) faults.Add(line);
    }
}
