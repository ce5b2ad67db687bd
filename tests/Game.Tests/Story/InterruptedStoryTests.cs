/*
 * Cuts a morning's dialogue short by each way of ending the game, and checks that the restart
 * finds the state from before it and that the dialogue can then be played to its end. Each test
 * first saves a day on which the dialogue is due, reads up to a chosen step, restarts, and reads
 * again. After the day is finished it restarts once more, and now the outcome must have been kept.
 * ReadUntil drives both readings.
 */
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Ends the game in the middle of the story, and checks that the story goes on from there.</summary>
public sealed class InterruptedStoryTests : IDisposable
{
    readonly GameHost game = new() { HasStory = true };

    public InterruptedStoryTests() => game.UntilIn(SceneLoader.MAIN_MENU_SCENE);

    static EquipableItem Fern => CMSManager.Get<EquipableItem>("item_Fern");
    static DialogSnippet Arrival => CMSManager.Get<DialogSnippet>("snippet_Wagon_Fern");
    static DialogSnippet Unfolding => CMSManager.Get<DialogSnippet>("snippet_Isolde_Unfold");

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(GameEnding.Killed, false)]
    [InlineData(GameEnding.Killed, true)]
    [InlineData(GameEnding.WindowClosed, false)]
    [InlineData(GameEnding.WindowClosed, true)]
    [InlineData(GameEnding.LeftForMenu, true)]
    public void A_gift_whose_dialogue_was_cut_short_comes_again_the_same_morning_and_only_once(
        GameEnding ending, bool isAnnounced)
    {
        game.GoTo(SceneLoader.MAP_SCENE).ConfirmPopUps();
        CMSManager.Get<DialogSnippet>("snippet_Barnaby_Salt").SetOccured();
        // The restart returns to what was saved, so the test waits for the new day to be saved
        // before it goes on.
        var saving = GameState.SetDateTo(new Date(Date.Today).AdvanceByOne());
        game.Until(() => saving.IsCompleted);
        int today = Date.Today.TotalDays;

        // It comes with the morning. Only if it is missing, the dialogue gives it.
        Fern.RemoveFromOwned();
        // The removal has to be saved too, or a killed game could come back with the fern already
        // owned.
        saving = GameSave.Instance!.StageAndSaveAllLoadedInstances();
        game.Until(() => saving.IsCompleted);

        // Stops either once the dialogue has handed over the fern or as soon as the dialogue
        // plays, before the gift.
        ReadUntil(() => isAnnounced ? Fern.IsOwned : DialogManager.Instance!.IsPlaying(Arrival));
        game.Restart(ending);
        Assert.Equal((today, false, false), (Date.Today.TotalDays, Fern.IsOwned, Arrival.HasOccured));

        ReadUntil(() => Arrival.HasOccured);
        Assert.True(Fern.IsOwned);
        Location.Current!.FinishDay();
        game.UntilIn(SceneLoader.MAP_SCENE);

        game.Restart(ending);
        Assert.Equal((today + 1, true, true), (Date.Today.TotalDays, Fern.IsOwned, Arrival.HasOccured));
        game.GoTo("Harbour").UntilPhase(LocationStateType.OpeningPhase);
        // The snippet has occurred, so the next morning at the Harbour starts no dialogue and
        // gives no second fern.
        Assert.False(DialogManager.IsDialogRunning);
    }

    [Theory]
    [InlineData(GameEnding.Killed, "$wrenfoldOpen")]
    [InlineData(GameEnding.WindowClosed, "$wrenfoldOpen")]
    [InlineData(GameEnding.LeftForMenu, "$wrenfoldOpen")]
    [InlineData(GameEnding.LeftForMenu, "$wagonHome")]
    public void A_village_that_was_left_while_it_stood_up_is_shut_again_that_morning_and_can_be_opened(
        GameEnding ending, string lastStep)
    {
        game.GoTo(SceneLoader.MAP_SCENE).ConfirmPopUps();
        // Set before the date is saved, so that this flag is still true after the restart while
        // the two later ones are false.
        GameState.SetBool("$purserAboard", true);
        CMSManager.Get<DialogSnippet>("snippet_Isolde_Purser").SetOccured();
        var saving = GameState.SetDateTo(new Date(Date.Today).Add(2));
        game.Until(() => saving.IsCompleted);

        // The flag decides how far the dialogue gets before the game ends.
        ReadUntil(() => GameState.GetBool(lastStep), "Wrenfold");
        game.Play(1);
        game.Restart(ending);
        Assert.Equal((true, false, false), GetSteps());
        Assert.False(UIManager.fadeToBlackPanel.Active || CutsceneCamera.IsActive);

        ReadUntil(() => Unfolding.HasOccured && !DialogManager.IsDialogRunning, "Wrenfold");
        // The completed dialogue clears the first flag and sets the other two, the reverse of the
        // state after the interruption.
        Assert.Equal((false, true, true), GetSteps());
        Location.Current!.FinishDay();
        game.UntilIn(SceneLoader.MAP_SCENE);
        game.Restart(ending);
        Assert.Equal((false, true, true), GetSteps());

        static (bool, bool, bool) GetSteps() =>
            (GameState.GetBool("$purserAboard"), GameState.GetBool("$wrenfoldOpen"), GameState.GetBool("$wagonHome"));
    }

    /// <summary>Goes to a place and reads the morning's dialogues until a condition holds.</summary>
    void ReadUntil(Func<bool> condition, string place = "Harbour")
    {
        // Each call has its own mouse and player, and the mouse is released before the caller
        // restarts the game.
        using var mouse = new MousePlayer(game);
        var player = new StoryPlayer(game, mouse, new(1));
        game.GoTo(place).Until(() =>
        {
            if (condition()) return true;
            // Pop-ups are confirmed before any dialogue is read on, one kind of input at each
            // pass.
            if (!PopUpDisplayManager.YieldCompleteQueue().IsDone) game.ConfirmPopUps();
            else if (DialogManager.IsDialogRunning) player.ReadOn();
            // Asked again because the input may just have met the condition. Another pass could
            // read beyond the step at which the game is to end.
            return condition();
        });
    }
}
