using Xunit;

namespace Game.Tests;

/// <summary>Ends the game in the middle of the story, and checks that the story goes on from there.</summary>
public sealed class InterruptedStoryTests() : InterruptedGameTest(hasStory: true)
{
    static EquipableItem Fern => CMSManager.Get<EquipableItem>("item_Fern");
    static DialogSnippet Arrival => CMSManager.Get<DialogSnippet>("snippet_Wagon_Fern");
    static DialogSnippet Unfolding => CMSManager.Get<DialogSnippet>("snippet_Isolde_Unfold");

    [Theory]
    [InlineData("killed", false)]
    [InlineData("killed", true)]
    [InlineData("window closed", false)]
    [InlineData("window closed", true)]
    [InlineData("left for the menu", true)]
    public void A_gift_whose_dialogue_was_cut_short_comes_again_the_same_morning_and_only_once(
        string ending, bool isAnnounced)
    {
        Host.GoTo(SceneLoader.MAP_SCENE).ConfirmPopUps();
        CMSManager.Get<DialogSnippet>("snippet_Barnaby_Salt").SetOccured();
        var saving = GameState.SetDateTo(new Date(Date.Today).AdvanceByOne());
        Host.Until(() => saving.IsCompleted);
        int today = Date.Today.TotalDays;

        ReadUntil(() => isAnnounced ? Fern.IsOwned : DialogManager.Instance!.IsPlaying(Arrival));
        End(ending);
        Assert.Equal((today, false, false), (Date.Today.TotalDays, Fern.IsOwned, Arrival.HasOccured));

        ReadUntil(() => Arrival.HasOccured);
        Assert.True(Fern.IsOwned);
        Location.Current!.FinishDay();
        Host.UntilIn(SceneLoader.MAP_SCENE);

        End(ending);
        Assert.Equal((today + 1, true, true), (Date.Today.TotalDays, Fern.IsOwned, Arrival.HasOccured));
        Host.GoTo("Harbour").UntilPhase(LocationStateType.OpeningPhase);
        Assert.False(DialogManager.IsDialogRunning);
    }

    [Theory]
    [InlineData("killed", "$wrenfoldOpen")]
    [InlineData("window closed", "$wrenfoldOpen")]
    [InlineData("left for the menu", "$wrenfoldOpen")]
    [InlineData("left for the menu", "$wagonHome")]
    public void A_village_that_was_left_while_it_stood_up_is_shut_again_that_morning_and_can_be_opened(
        string ending, string lastStep)
    {
        Host.GoTo(SceneLoader.MAP_SCENE).ConfirmPopUps();
        GameState.SetBool("$purserAboard", true);
        CMSManager.Get<DialogSnippet>("snippet_Isolde_Purser").SetOccured();
        var saving = GameState.SetDateTo(new Date(Date.Today).Add(2));
        Host.Until(() => saving.IsCompleted);

        ReadUntil(() => GameState.GetBool(lastStep), "Wrenfold");
        Host.Play(1);
        End(ending);
        Assert.Equal((true, false, false), GetSteps());
        Assert.False(UIManager.fadeToBlackPanel.Active || CutsceneCamera.IsActive);

        ReadUntil(() => Unfolding.HasOccured && !DialogManager.IsDialogRunning, "Wrenfold");
        Assert.Equal((false, true, true), GetSteps());
        Location.Current!.FinishDay();
        Host.UntilIn(SceneLoader.MAP_SCENE);
        End(ending);
        Assert.Equal((false, true, true), GetSteps());

        static (bool, bool, bool) GetSteps() =>
            (GameState.GetBool("$purserAboard"), GameState.GetBool("$wrenfoldOpen"), GameState.GetBool("$wagonHome"));
    }

    /// <summary>Goes to a place and reads the morning's dialogues until a condition holds.</summary>
    void ReadUntil(Func<bool> condition, string place = "Harbour")
    {
        using var mouse = new MousePlayer(Host);
        var player = new StoryPlayer(Host, mouse, new(1));
        Host.GoTo(place).Until(() =>
        {
            if (condition()) return true;
            if (!PopUpDisplayManager.YieldCompleteQueue().IsDone) Host.ConfirmPopUps();
            else if (DialogManager.IsDialogRunning) player.ReadOn();
            return condition();
        });
    }
}
