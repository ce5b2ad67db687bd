/*
 * Plays the real game, opens the translators' windows by keyboard and checks what they show and
 * change. Nothing opens before `LocalizationManager.EnableDebugMode`, so each test calls it before
 * relying on a shortcut. Tests reach a shop day with `Arrive`, or the map through a save slot,
 * then press keys or set lists and let the game run briefly so that the windows can follow. Most
 * end by asserting that `Errors` is empty.
 */
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the windows with which translators check texts in place, in the real game.</summary>
public sealed class TextCheckWindowTests : VisitorDayTest
{
    /// <summary>
    /// Evaluated anew at each use, so it tells which windows are open at that moment.
    /// </summary>
    static IEnumerable<string> OpenWindows =>
        World.GetAll<DeveloperPanel>(activeOnly: true).Select(static window => window.GetType().Name);

    /// <summary>
    /// A new list, so a result kept from earlier does not change when effects start or stop.
    /// </summary>
    static List<GameplayEffect> PassiveEffects =>
    [
        .. GameplayEffect.activeEffects.Where(
            static effect => effect.spriteData.displayType is GameplayEffect.DisplayType.Passive),
    ];

    static DropDown Find(string caption) => GameHost.Find<DropDown>(caption);

    /// <summary>Presses every button of the open windows and goes through the first entries of every list.</summary>
    void UseEveryControl()
    {
        foreach (var window in World.GetAll<DeveloperPanel>(activeOnly: true))
        {
            foreach (var list in window.GetAll<DropDown>(activeOnly: true))
            {
                for (int i = 0; i < 3; i++) list.Step(-1);
                Host.Play(0.1f);
            }

            foreach (var button in window.GetAll<TextButton>(activeOnly: true))
            {
                // A button that is locked is passed over, as a player could not press it either.
                if (button.IsInteractable) button.OnSubmit!();
                Host.Play(0.3f);
                // A button may have started a dialogue. Left running, it could lock the controls
                // that come next, and they would go untested.
                DialogManager.Instance!.dialogueRunner.Stop();
            }
        }
    }

    [Fact]
    public void The_windows_exist_only_in_the_text_debug_mode()
    {
        Arrive("MarketSquare");
        Host.Press(Key.LeftControl, Key.T);
        Host.Press(Key.LeftAlt, Key.O);
        Assert.Null(World.Get<LocaDebugEnabler>());
        Assert.Empty(OpenWindows);
        Assert.Equal("en", LocalizationManager.currentLanguage);

        LocalizationManager.EnableDebugMode();
        // The second call must not add a second enabler.
        LocalizationManager.EnableDebugMode();
        Assert.Single(World.GetAll<LocaDebugEnabler>());
        Host.Press(Key.LeftControl, Key.T);
        Host.Press(Key.LeftAlt, Key.O);
        // The key for the language has been pressed before, and the switch may take some frames.
        Host.Until(static () => LocalizationManager.currentLanguage == "de");
        Assert.Equal([nameof(LocaDebugItemPanel)], OpenWindows);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Control_and_a_key_open_one_window_at_a_time_and_challenges_only_during_a_shop_day()
    {
        // On the map there is no shop day, so the key for challenges must do nothing.
        Host.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        LocalizationManager.EnableDebugMode();
        Host.Press(Key.LeftControl, Key.W);
        Assert.Empty(OpenWindows);

        Arrive("MarketSquare");
        Host.Press(Key.LeftControl, Key.H);
        // This key opens two windows together. The next key replaces both, and pressing the key of
        // an open window closes it, as J does below.
        Assert.Equal([nameof(LocaDebugDialogSnippetWindow), nameof(LocaDebugLongestLinePlayer)], OpenWindows.Order());
        Host.Press(Key.LeftControl, Key.W);
        Assert.Equal([nameof(LocaDebugChallengePanel)], OpenWindows);
        Host.Press(Key.LeftControl, Key.J);
        Assert.Equal([nameof(LocaDebugLocalDialogWindow)], OpenWindows);
        Host.Press(Key.LeftControl, Key.J);
        Assert.Empty(OpenWindows);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Every_control_of_every_window_can_be_used_without_an_error()
    {
        LocalizationManager.EnableDebugMode();
        Arrive("MarketSquare");
        foreach (var key in (Key[])[Key.J, Key.H, Key.T, Key.W])
        {
            Host.Press(Key.LeftControl, key);
            Assert.NotEmpty(OpenWindows);
            UseEveryControl();
            Host.Press(Key.LeftControl, key);
        }

        PopUpDisplayManager.ConfirmAll();
        // This window opens by itself when a visitor asks for advice, without a key.
        Host.Play(1).AskForAdvice("visitor_ShoreLeave").Play(0.5f);
        Assert.Equal([nameof(LocaDebugRecommendationBookPanel)], OpenWindows);
        UseEveryControl();

        _ = GameState.SetDateTo(new(11, 1, 0));
        Host.GoTo(SceneLoader.MAP_SCENE).Play(1).ConfirmPopUps();
        UIManager.GetScreen<NewspaperUIManager>().Open();
        Host.Play(1);
        // The newspaper brings up two windows by itself as well.
        Assert.Equal([nameof(LocaDebugPurchasablePanel), nameof(NewspaperArticlePanel)], OpenWindows.Order());
        UseEveryControl();
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_chosen_dialogue_is_played_with_splices_whose_time_has_not_come()
    {
        LocalizationManager.EnableDebugMode();
        Arrive("MarketSquare");
        Host.Press(Key.LeftControl, Key.H);
        Select("Character", "Ada");
        Select("Dialogue", "Ada_LostProperty");
        Select("Before", "Ada_PreStorm");
        // Makes sure that the splice could not be played in the normal course of the game, or the
        // test would prove nothing.
        Assert.False(CMSManager.Get<PreSpliceDialogSnippet>("snippet_Ada_PreStorm").IsAvailable);

        GameHost.Find<TextButton>("Play").OnSubmit!();
        var runner = DialogManager.Instance!.dialogueRunner;
        // The pre splice runs ahead of the chosen dialogue, so its node is the current one.
        Assert.Equal("Ada_PreStorm", runner.CurrentNodeName);
        Assert.True(LocaDebugDialogSnippetWindow.Playing);
        // The lists are locked and released while the game runs, so some time has to pass before
        // they are checked.
        Host.Play(0.1f);
        Assert.False(Find("Character").IsInteractable);

        runner.Stop();
        Host.Play(0.1f);
        Assert.False(LocaDebugDialogSnippetWindow.Playing);
        Assert.True(Find("Character").IsInteractable);
        Assert.Empty(Errors);

        static void Select(string caption, string option) => Find(caption).Value =
            Find(caption).Options.ToList().FindIndex(text => text.Name == option);
    }

    [Fact]
    public void A_line_over_a_head_is_shown_before_the_camera_until_its_window_closes()
    {
        LocalizationManager.EnableDebugMode();
        Arrive("MarketSquare");
        // Built by hand instead of taken from a script. The bubble must show the text without the
        // speaker "Nobody".
        new LocalDialogLine(new("line:00000001", "Nobody: Is anybody there?", [], ["local"])).PlayInTestDialogBubble();
        Host.Play(5);
        Assert.True(LocalBubblePool.TryGetPool(LocalDialogBubbleType.Dialog, out var pool));
        Assert.Equal("Is anybody there?", Assert.Single(pool.ActiveDisplays).GetInChildren<Label>()!.ShownText);

        // The bubble outlasted five seconds of play, so it is this key press that removes it.
        Host.Press(Key.LeftControl, Key.J);
        Assert.Empty(pool.ActiveDisplays);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Lists_go_on_at_their_other_end()
    {
        LocalizationManager.EnableDebugMode();
        Arrive("MarketSquare");
        Host.Press(Key.LeftControl, Key.T);
        var window = World.Get<LocaDebugItemPanel>()!;
        int last = Find("Thing").Options.Count - 1;

        // The list starts at its first entry, so one step back has to reach the last, and one step
        // forward the first again.
        window.Previous();
        Assert.Equal(last, Find("Thing").Value);
        window.Next();
        Assert.Equal(0, Find("Thing").Value);
    }

    [Fact]
    public void Switching_all_effects_on_and_off_leaves_those_that_ran_before()
    {
        Arrive("MarketSquare");
        LocalizationManager.EnableDebugMode();
        var before = PassiveEffects;
        Assert.NotEmpty(before);

        // Shift stays down across both presses of Control and U and is released after the second.
        SimulatedInput.Press(Key.LeftShift);
        Host.Press(Key.LeftControl, Key.U);
        Assert.Superset(before.ToHashSet(), PassiveEffects.ToHashSet());
        Assert.True(PassiveEffects.Count > before.Count);

        Host.Press(Key.LeftControl, Key.U);
        SimulatedInput.Release(Key.LeftShift);
        // Compares order as well as content: the effects that ran before must be left exactly as
        // they were.
        Assert.Equal(before, PassiveEffects);
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_newspaper_prints_the_article_that_was_picked()
    {
        Host.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        LocalizationManager.EnableDebugMode();
        UIManager.GetScreen<NewspaperUIManager>().Open();
        Host.Play(0.5f);
        string[] before = [GameState.GetString("MainNode"), GameState.GetString("SecondNode")];
        string page = ReadPage();

        Host.Press(Key.LeftControl, Key.M);
        // Without Shift the key changes the main article and leaves the second alone. With Shift,
        // below, it changes the second.
        Assert.NotEqual(before[0], GameState.GetString("MainNode"));
        Assert.Equal(before[1], GameState.GetString("SecondNode"));
        Assert.NotEqual(page, ReadPage());

        SimulatedInput.Press(Key.LeftShift);
        Host.Press(Key.LeftControl, Key.M);
        SimulatedInput.Release(Key.LeftShift);
        Assert.NotEqual(before[1], GameState.GetString("SecondNode"));

        string picked = GameState.GetString("MainNode");
        // Picking "None" must not clear the article that is already set.
        Find("Front page").Value = Find("Front page").Options.ToList().FindIndex(static text => text.Name == "None");
        Assert.Equal(picked, GameState.GetString("MainNode"));
        Assert.Empty(Errors);

        // Joins the shown text of the page's labels, so a change in a single one makes the pages
        // differ.
        static string ReadPage() =>
            string.Join('\n', World.Get<ArticlePage>()!.GetAll<Label>().Select(static label => label.ShownText));
    }
}
