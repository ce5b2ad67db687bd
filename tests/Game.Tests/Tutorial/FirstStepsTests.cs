using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Plays the tutorial's steps in the real game, obeyed, refused and left in the middle.</summary>
public sealed class FirstStepsTests : IDisposable
{
    readonly GameHost game = new() { FrameSeconds = 1 / 20f };

    public FirstStepsTests() =>
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Play(1).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);

    static string ShownNote => World.GetAll<TutorialCard>(activeOnly: true) is [var card] ? card.Note.name : "";

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_first_mornings_teach_the_paper_the_harbour_and_the_fern()
    {
        WakeOn(day: 4);
        Assert.Equal("note_Paper", ShownNote);
        Inventory.Instance.money.Set(500);
        game.Click("Paper").Play(1);
        Assert.Equal("note_Boxes", ShownNote);
        game.Click("Box2").Play(1);
        game.Until(() => Has("tutorial_Paper", TutorialAsset.OC_Tutorial_Completed));

        WakeOn(day: 5);
        Assert.Equal("note_Travel", ShownNote);
        game.Click("Harbour").UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);
        Assert.True(Has("tutorial_Travel", TutorialAsset.OC_Tutorial_Completed));

        CMSManager.Get<DialogSnippet>("snippet_Barnaby_Salt").SetOccured();
        WakeOn(day: 6);
        Assert.Equal("note_Fern", ShownNote);
        game.Click("Furnish").UntilIn(SceneLoader.CUSTOMIZATION_SCREEN_SCENE).Play(1);
        Assert.Equal("note_Furnish", ShownNote);
        CMSManager.Get<EquipableItem>("item_Fern").PlaceAnywhereInShop();
        game.Play(0.5f);
        Assert.True(Has("tutorial_Fern", TutorialAsset.OC_Tutorial_Completed));
        Assert.Equal("", ShownNote);
    }

    [Fact]
    public void The_first_thing_to_place_has_the_focus_of_a_gamepad_when_its_note_comes()
    {
        using var gamepad = new SimulatedGamepad();
        CMSManager.Get<DialogSnippet>("snippet_Barnaby_Salt").SetOccured();
        WakeOn(day: 6);
        game.Press(gamepad, GamepadElement.DPadDown).GoTo(SceneLoader.CUSTOMIZATION_SCREEN_SCENE).Play(1);
        Assert.Equal("note_Furnish", ShownNote);

        game.Press(gamepad, GamepadElement.South);
        Assert.Equal("item_Fern", IDraggableSource.draggedItem?.name);
    }

    [Fact]
    public void The_large_UI_has_room_for_the_note_on_advice_too()
    {
        using var gamepad = new SimulatedGamepad();
        SettingID.UpscaleUI.TrySetValue(true);
        game.GoTo("MarketSquare").OpenShop().UntilPhase(LocationStateType.VisitorPhase);
        game.Press(gamepad, GamepadElement.DPadDown).AskForAdvice("visitor_ShoreLeave").Play(2);
        Assert.Equal("note_Advice", ShownNote);
    }

    [Fact]
    public void The_note_on_two_wishes_waits_for_a_visitor_who_speaks_of_two()
    {
        CMSManager.Get<TutorialAsset>("tutorial_Advice").SetOccured(TutorialAsset.OC_Tutorial_Completed);
        WakeOn(day: 3);
        game.GoTo("MarketSquare").OpenShop().UntilPhase(LocationStateType.VisitorPhase);

        game.AskForAdvice("visitor_ShoreLeave", static request => request.SpokenWishes == 1).Play(2);
        Assert.Equal("", ShownNote);
        game.Click("Advice_Not_Today").Play(0.5f).Click("Advice_Close").Play(1);

        game.AskForAdvice("visitor_ShoreLeave", static request => request.SpokenWishes == 2).Play(2);
        Assert.Equal("note_Perfect", ShownNote);
    }

    [Fact]
    public void The_first_stamp_on_the_seventh_morning_leads_to_the_journal_before_any_refused_step()
    {
        WakeOn(day: 6);
        CMSManager.Get<Challenge>("challenge_SomethingForEveryone").SetCompleted();
        game.Play(1);
        Assert.NotEqual("note_Journal", ShownNote);

        WakeOn(day: 7);
        Assert.Equal("note_Journal", ShownNote);
        game.Click("Journal").Until(() => Has("tutorial_Journal", TutorialAsset.OC_Tutorial_Completed));
    }

    [Fact]
    public void A_refused_step_comes_back_until_the_twelfth_day_but_gives_way_to_the_next()
    {
        WakeOn(day: 4);
        WakeOn(day: 5);
        Assert.Equal("note_Travel", ShownNote);

        game.Click("MarketSquare").UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);
        WakeOn(day: 6);
        Assert.Equal("note_Travel", ShownNote);

        game.Click("Harbour").UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);
        LocationTemplate.All.First(static place => place.scene == "Harbour").SetOccured(LocationTemplate.OC_VISITED);
        WakeOn(day: 11);
        Assert.Equal("note_Paper", ShownNote);
        WakeOn(day: 12);
        Assert.Equal("", ShownNote);
        Assert.False(GameState.GetBool("Tutorial"));
    }

    [Fact]
    public void The_note_on_whole_shelves_is_shown_once_and_rests_while_books_are_pointed_at()
    {
        var bookPlaced = CMSManager.Get<ScriptableEvent>("event_OnBookPlaced");
        WakeOn(day: 2);
        game.GoTo(SceneLoader.STOCKING_SCREEN_SCENE).Play(1);
        Assert.Equal("", ShownNote);            // the shelves are full

        var shelves = World.Get<BookcaseRow>()!.Bookshelf.Shelves;
        for (int i = 0; i < 5; i++) shelves[0].ShelfData!.RemoveBookFromShelfToStorage(i);
        game.GoTo(SceneLoader.STOCKING_SCREEN_SCENE).Play(1);
        Assert.Equal("note_ThreeBooks", ShownNote);

        for (int i = 0; i < 3; i++) bookPlaced.Invoke();
        game.Play(1);
        Assert.Equal("note_FullShelves", ShownNote);

        var note = World.GetAll<TutorialCard>(activeOnly: true).Single();
        var place = note.Offset;
        foreach (var book in World.Get<BookcaseRow>()!.Bookshelf.Shelves[^1].BooksInShelf)
        {
            SimulatedInput.MoveMouseTo(book.GetScreenPoint());
            game.Play(0.3f);
            Assert.Equal(place, note.Offset);
        }

        WakeOn(day: 3);
        game.GoTo(SceneLoader.STOCKING_SCREEN_SCENE).Play(1);
        Conditional isFull = new IsBookshopAsFullAsPossible();
        Assert.False(isFull.Evaluate());
        Assert.Equal("", ShownNote);
    }

    [Fact]
    public void Leaving_in_the_middle_of_a_step_keeps_the_morning_and_later_saves()
    {
        WakeOn(day: 4);
        WaitFor(GameSave.Instance!.StageAndSaveAllLoadedInstances());
        long savedAt = GameSave.Instance.lastEdited;
        Assert.True(GameState.IsTutorialShowing);
        WaitFor(GameSave.TrySave());
        Assert.Equal(savedAt, GameSave.Instance.lastEdited);

        GameResetter.ReloadGame(SceneLoader.MAIN_MENU_SCENE);
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Play(1);
        Assert.False(GameState.IsTutorialShowing);

        game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).ConfirmPopUps().Play(1);
        Assert.Equal("note_Paper", ShownNote);
    }

    [Fact]
    public void The_setting_ends_the_tutorial_for_good()
    {
        WakeOn(day: 4);
        SettingID.SkipTutorial.TrySetValue(true);
        game.Play(0.5f);
        Assert.Equal("", ShownNote);
        Assert.False(GameState.IsTutorialShowing);
        Assert.False(GameState.GetBool("Tutorial"));
        Assert.False(Has("tutorial_Paper", TutorialAsset.OC_Tutorial_Completed));

        WakeOn(day: 5);
        Assert.Equal("", ShownNote);
        Assert.True(SettingID.SkipTutorial.GetValue(false));
    }

    [Fact]
    public void Only_the_player_changes_the_setting_and_it_holds_for_the_runs_that_begin_with_it()
    {
        WakeOn(day: 12);
        Assert.False(GameState.GetBool("Tutorial"));
        Assert.False(SettingID.SkipTutorial.GetValue(false));

        BeginRun(slot: 2, skipTutorial: true);
        WakeOn(day: 4);
        Assert.Equal("", ShownNote);
        Assert.True(SettingID.SkipTutorial.GetValue(false));

        BeginRun(slot: 3, skipTutorial: false);
        WakeOn(day: 4);
        Assert.Equal("note_Paper", ShownNote);

        void BeginRun(int slot, bool skipTutorial)
        {
            game.Restart(GameEnding.LeftForMenu).Play(1);
            SettingID.SkipTutorial.TrySetValue(skipTutorial);
            game.Click($"Slot_{slot}").UntilIn(SceneLoader.MAP_SCENE);
        }
    }

    static bool Has(string step, string occurrence) => CMSManager.Get<TutorialAsset>(step).HasOccured(occurrence);

    void WaitFor(Task task) => game.Until(() => task.IsCompleted);

    /// <summary>Begins the morning of a day on the map, and waits until its first note has unfolded.</summary>
    void WakeOn(int day)
    {
        Date.Today.Add(day - 1 - Date.DaysSinceStart);
        game.GoTo(SceneLoader.MAP_SCENE).ConfirmPopUps().Play(1);
    }
}
