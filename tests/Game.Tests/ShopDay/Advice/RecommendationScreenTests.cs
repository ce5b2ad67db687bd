using System.Numerics;
using Engine;
using Framework;
using Xunit;
using static Game.Tests.TestAdvice;

namespace Game.Tests;

/// <summary>Tests giving advice at a place, through the input of each kind of device.</summary>
public sealed class RecommendationScreenTests : IDisposable
{
    const string Place = "MarketSquare";

    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
    readonly List<string> errors = [];
    readonly int moneyBefore;
    readonly Visitor visitor;

    public RecommendationScreenTests()
    {
        Rng.Source = new(3);
        TestShop.Fill();
        game.GoTo(Place).Play(0.5f);
        Log.OnLine += CollectError;
        game.AskForAdvice("visitor_ShoreLeave");
        visitor = Manager.source!;
        moneyBefore = Inventory.Instance.money;
    }

    static int ShelvedBooks => Inventory.Instance.shelfManager.totalBooksInShop;
    static BookInShelf BestBook => ShownBooks.MaxBy(TestAdvice.GetFit)!;
    static string Words => GameHost.Find<Label>("Words").ShownText;

    public void Dispose()
    {
        Log.OnLine -= CollectError;
        game.Dispose();
        Assert.True(errors.Count == 0, string.Join('\n', errors));
    }

    [Fact]
    public void The_mouse_selects_a_book_puts_it_back_and_sells_another()
    {
        var other = ShownBooks.First(book => book != BestBook);
        game.Click(other);
        Assert.Contains(GameHost.Find<UIObject>("SelectedBook").GetAll<Label>(),
            label => label.ShownText == other.GetProfile()!.GetDescriptionLocalized());

        game.Click(other).Click("Advice_Recommend");
        Assert.True(Manager.IsAwaitingAnswer);

        var best = BestBook;
        AssertSells(best, () => game.Click(best).Click("Advice_Recommend"));
        game.Play(0.5f).Click("Advice_Close");
        AssertClosed();
    }

    [Fact]
    public void The_large_UI_writes_request_and_blurb_larger_and_covers_no_book()
    {
        var normal = Measure();
        Manager.Abort();
        game.Play(0.5f).Click("Advice_Close");
        SettingID.UpscaleUI.TrySetValue(true);
        game.AskForAdvice("visitor_ShoreLeave");
        var large = Measure();

        Assert.All(normal.Zip(large), static sizes => Assert.True(sizes.Second >= 1.15f * sizes.First, $"{sizes}"));
        AssertBubbleCoversNoBook();

        float[] Measure()
        {
            game.Play(0.5f).Click(BestBook);
            string blurb = BestBook.GetProfile()!.GetDescriptionLocalized();
            var blurbLabel = GameHost.Find<UIObject>("SelectedBook").GetAll<Label>()
                .First(label => label.ShownText == blurb);
            return [GameHost.Find<Label>("Words").ShownLayout.Settings.Size, blurbLabel.ShownLayout.Settings.Size];
        }
    }

    [Fact]
    public void The_smallest_UI_covers_no_book()
    {
        SettingID.UIScaling.TrySetValue(0f);
        game.Play(0.5f);
        AssertBubbleCoversNoBook();
    }

    [Fact]
    public void The_cover_makes_room_for_a_long_blurb_as_soon_as_the_player_chooses_the_large_UI()
    {
        UseLargeUI(true);
        game.Click(BestBook);
        var note = GameHost.Find<BookProfileSelectionDisplay>("SelectedBook");
        var cover = note.GetInChildren<BookCover>()!;
        Show(CMSManager.GetAtomsOfType<BookProfile>().MinBy(book => Show(book))!);

        UseLargeUI(false);
        UseLargeUI(true);

        Assert.DoesNotContain(note.GetAll<Label>(activeOnly: true), static label => label.IsOverflowing);

        void UseLargeUI(bool isLarge)
        {
            SettingID.UpscaleUI.TrySetValue(isLarge);
            game.Play(0.1f);
        }

        float Show(BookProfile book)
        {
            note.Apply(book, book.mainGenres[0]);
            return cover.LocalScale.X;
        }
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void A_refusal_fits_into_its_stamp_in_the_large_UI(string language)
    {
        SettingID.UpscaleUI.TrySetValue(true);
        var switching = LocalizationManager.Setup(language);
        game.Until(() => switching.IsCompleted);

        game.Click(ShownBooks.MinBy(TestAdvice.GetFit)!).Click("Advice_Recommend").Play(1);

        Assert.False(Manager.testResult!.sucess);
        Assert.DoesNotContain(
            GameHost.Find<UIObject>("RecommendedBook").GetAll<Label>(activeOnly: true),
            static label => label.IsOverflowing);
    }

    [Fact]
    public void The_request_has_room_in_its_bubble_as_soon_as_the_player_chooses_the_large_UI()
    {
        Manager.Abort();
        game.Play(0.5f).Click("Advice_Close");
        game.AskForAdvice("visitor_ShoreLeave", static request => request.description.Length < 80);
        SettingID.UpscaleUI.TrySetValue(true);
        game.Play(0.5f);

        var bubble = GameHost.Find<UIObject>("RequestBubble");
        Assert.All(bubble.GetAll<UIObject>(activeOnly: true), part => Assert.True(
            part.GetViewportBounds().Right <= bubble.GetViewportBounds().Right + 0.001f, part.Name));
    }

    [Fact]
    public void The_icon_of_an_owned_book_of_many_genres_stays_while_the_player_looks_for_another()
    {
        Manager.Abort();
        game.Play(0.5f).Click("Advice_Close");
        game.AskForAdvice("visitor_ShoreLeave", static request => request.mentionedBooks.Count > 0);
        Manager.request!.mentionedBooks[0].mainGenres = GenreUtility.All;
        var label = GameHost.Find<PreviousFavoriteBookDisplay>("FormerFavourite");

        string?[] icons = [.. ShownBooks.Take(5).ToArray().Select(book =>
        {
            game.Click(book).Play(0.1f);
            return label.GetAll<Image>().Last().Picture?.ToString();
        })];

        Assert.Single(icons.Distinct());
    }

    [Fact]
    public void A_finger_slides_along_the_spines_and_sells_the_book_where_it_stops()
    {
        var best = BestBook;
        var start = ShownBooks.First(book => book.shelf != best.shelf);
        Slide(start.GetScreenPoint(), best.GetScreenPoint());

        AssertSells(best, () => game.Tap("Advice_Recommend"));
        game.Play(0.5f).Tap("Advice_Close");
        AssertClosed();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_cursor_reaches_every_book_on_every_page_and_sells_one(bool usesGamepad)
    {
        using var gamepad = new SimulatedGamepad();
        void Press(GamepadElement button, Key key) => _ = usesGamepad ? game.Press(gamepad, button) : game.Press(key);

        HashSet<BookInShelf?> reached = [];
        for (int page = 0; page < 2; page++)
        {
            for (int step = 0; step < 50; step++)
            {
                Press(GamepadElement.DPadRight, Key.Right);
                reached.Add(Manager.SelectedBook);
            }

            Press(GamepadElement.RightShoulder, Key.E);
            game.Play(0.3f);
        }

        Assert.Equal(96, reached.OfType<BookInShelf>().Count());

        var best = BestBook;
        for (int step = 0; step < 48 && Manager.SelectedBook != best; step++) Press(GamepadElement.DPadLeft, Key.Left);
        AssertSells(best, () => Press(GamepadElement.South, Key.Enter));

        // A second press straight after the first does not skip the reply.
        Press(GamepadElement.South, Key.Enter);
        Assert.NotNull(Manager.request);

        game.Play(0.5f);
        Press(GamepadElement.South, Key.Enter);
        AssertClosed();
    }

    [Fact]
    public void A_gamepad_can_read_what_is_asked_of_a_book_although_it_has_one_selected()
    {
        using var gamepad = new SimulatedGamepad();
        game.Press(gamepad, GamepadElement.DPadRight).Press(gamepad, GamepadElement.DPadRight).Play(0.5f);
        Assert.NotNull(Manager.SelectedBook);
        Assert.Contains("One wish is enough", GetShownWords());
        Assert.DoesNotContain("grants a wish", GetShownWords());

        var tooltip = GameHost.Find<RequestDifficultyDisplay>("Difficulty").Get<Tooltip>()!;
        Assert.True(TooltipControllerCursor.IsReachable(tooltip));
        tooltip.ShowTooltipImmediate();
        game.Play(0.5f);
        Assert.Contains("grants a wish", GetShownWords());

        static string GetShownWords() => string.Join('\n',
            World.GetAll<Label>(activeOnly: true)
                .Where(static label => label.EffectiveAlpha > 0)
                .Select(static label => label.ShownText));
    }

    [Fact]
    public void The_cursor_passes_over_gaps_and_empty_shelves()
    {
        using var gamepad = new SimulatedGamepad();
        var shelves = ShownBooks.Select(static book => book.shelf).Distinct().ToList();
        foreach (var shelf in shelves)
        {
            foreach (int index in (int[])[0, 3, 4, shelf.Capacity - 1]) shelf.BooksInShelf[index].SetGenre(Genre.None);
        }
        foreach (var book in shelves[0].BooksInShelf) book.SetGenre(Genre.None);
        game.Press(gamepad, GamepadElement.DPadRight);

        foreach (var direction in (GamepadElement[])[GamepadElement.DPadRight, GamepadElement.DPadLeft])
        {
            for (int step = 0; step < 30; step++)
            {
                game.Press(gamepad, direction);
                Assert.NotNull(Manager.SelectedBook);
            }
        }
    }

    [Fact]
    public void The_cursor_finds_the_books_of_a_page_whose_upper_shelves_are_empty()
    {
        using var gamepad = new SimulatedGamepad();
        DeclineAndClose(gamepad);

        var shelves = Inventory.Instance.shelfManager;
        foreach (var part in shelves.equippedShelves.Keys.Where(static part => part.height > 0))
        {
            for (int i = 0; i < part.capacity; i++) shelves.RemoveBookFromShelf(part, i);
        }

        game.AskForAdvice("visitor_ShoreLeave");
        for (int page = 0; page < 2; page++)
        {
            game.Press(gamepad, GamepadElement.DPadRight);
            Assert.Contains(Manager.SelectedBook, ShownBooks);

            game.Press(gamepad, GamepadElement.DPadDown);
            Assert.Equal("Advice_Recommend", NavigatableBase.currentElement?.Object.Name);
            game.Press(gamepad, GamepadElement.DPadUp);
            Assert.NotNull(NavigatableBase.currentElement?.Object.Get<Shelf>());

            game.Press(gamepad, GamepadElement.RightShoulder).Play(0.3f);
        }
    }

    [Theory]
    [InlineData(0.3f)]
    [InlineData(1.2f)]
    public void Tapping_on_after_a_dialogue_recommends_nothing_until_the_player_takes_a_book(float pause)
    {
        using var gamepad = new SimulatedGamepad();
        DeclineAndClose(gamepad);

        game.AskForAdvice("visitor_ShoreLeave");
        for (int i = 0; i < 8; i++) game.Play(pause).Press(gamepad, GamepadElement.South);
        Assert.True(Manager.IsAwaitingAnswer);

        game.Press(gamepad, GamepadElement.DPadRight).Press(gamepad, GamepadElement.South);
        Assert.False(Manager.IsAwaitingAnswer);
    }

    [Fact]
    public void A_direction_that_is_held_since_the_dialogue_takes_no_book_until_it_is_pressed_again()
    {
        using var gamepad = new SimulatedGamepad();
        DeclineAndClose(gamepad);

        gamepad.SetAxis(GamepadElement.LeftStickX, 1);
        game.Play(0.1f).AskForAdvice("visitor_ShoreLeave").Play(1.5f);
        game.Press(gamepad, GamepadElement.South);
        Assert.True(Manager.IsAwaitingAnswer);

        gamepad.SetAxis(GamepadElement.LeftStickX, 0);
        game.Play(0.1f).Press(gamepad, GamepadElement.DPadRight);
        Assert.Same(Manager.SelectedBook!.shelf.BooksInShelf.First(ShownBooks.Contains), Manager.SelectedBook);
    }

    [Fact]
    public void Directions_that_lead_through_a_menu_take_no_book()
    {
        game.Press(Key.Escape).Play(0.5f).Press(Key.Down).Press(Key.Escape).Play(0.5f).Press(Key.Enter);
        Assert.True(Manager.IsAwaitingAnswer);

        game.Press(Key.Right);
        Assert.Same(Manager.SelectedBook!.shelf.BooksInShelf.First(ShownBooks.Contains), Manager.SelectedBook);
    }

    [Fact]
    public void A_page_that_the_gamepad_turns_to_begins_without_a_selected_book()
    {
        using var gamepad = new SimulatedGamepad();
        game.Press(gamepad, GamepadElement.DPadRight).Press(gamepad, GamepadElement.DPadRight);
        Assert.NotNull(Manager.SelectedBook);

        game.Press(gamepad, GamepadElement.RightShoulder).Play(0.5f).Press(gamepad, GamepadElement.South);
        Assert.True(Manager.IsAwaitingAnswer);

        game.Press(gamepad, GamepadElement.DPadRight);
        Assert.Same(Manager.SelectedBook!.shelf.BooksInShelf.First(ShownBooks.Contains), Manager.SelectedBook);
    }

    [Fact]
    public void After_the_mouse_the_keys_lead_up_from_the_buttons_to_the_page_that_is_shown()
    {
        game.Press(Key.Right).Press(Key.E).Play(0.5f).Press(Key.E).Play(0.5f);
        game.Hover("Advice_Not_Today").Press(Key.Up).Press(Key.Up);
        Assert.Contains(Manager.SelectedBook, ShownBooks);
    }

    [Fact]
    public void A_page_that_the_mouse_turns_to_begins_without_a_selected_book()
    {
        game.Click("next").Play(0.5f).Press(Key.Right).Press(Key.E).Play(0.5f).Press(Key.Enter);
        Assert.True(Manager.IsAwaitingAnswer);
    }

    [Fact]
    public void A_book_is_heard_going_back_once_however_quickly_the_pages_turn_on()
    {
        game.Press(Key.Right).Press(Key.E).Play(0.05f).Press(Key.E).Play(0.05f);
        Assert.Contains(World.GetAll<Voice>(), static voice => voice is { IsPlaying: true, Clip.Name: "page-turn" });
    }

    [Fact]
    public void The_keys_go_on_from_the_book_that_the_mouse_has_selected()
    {
        game.Press(Key.Right).Press(Key.Right);
        var first = Manager.SelectedBook!.shelf;
        var row = ShownBooks.First(book => book.shelf != first).shelf.BooksInShelf;
        game.Click(row[4]).Press(Key.Right);

        Assert.Same(row[5], Manager.SelectedBook);
    }

    [Fact]
    public void Submit_on_the_decline_button_declines_although_a_book_is_selected()
    {
        using var gamepad = new SimulatedGamepad();
        for (int step = 0; step < 5; step++) game.Press(gamepad, GamepadElement.DPadDown);
        var selected = Assert.IsType<BookInShelf>(Manager.SelectedBook);
        game.Press(gamepad, GamepadElement.DPadLeft).Press(gamepad, GamepadElement.DPadUp);
        Assert.Same(selected.shelf.Object, NavigatableBase.currentElement!.Object);

        game.Press(gamepad, GamepadElement.DPadDown).Press(gamepad, GamepadElement.DPadLeft);
        Assert.Same(selected, Manager.SelectedBook);

        game.Press(gamepad, GamepadElement.South);

        Assert.IsType<FailedAborted>(Manager.testResult);
        game.Play(0.5f).Press(gamepad, GamepadElement.East);
        AssertClosed();
    }

    [Fact]
    public void A_bad_book_stays_on_the_shelf_and_the_request_cannot_be_answered_again()
    {
        int answers = 0;
        RecommendationManager.OnRecommendStatic += () => answers++;
        var best = BestBook;

        game.Click(ShownBooks.MinBy(TestAdvice.GetFit)!).Click("Advice_Recommend").Play(0.5f).Click(best);
        Assert.Null(Manager.SelectedBook);
        Manager.Abort();
        Manager.SelectedBook = best;
        Manager.Recommend();

        Assert.Equal((1, 96, moneyBefore), (answers, ShelvedBooks, (int)Inventory.Instance.money));
        Assert.False(Manager.testResult!.sucess);
        Assert.True(visitor.recommended);
    }

    [Fact]
    public void Time_stands_still_and_the_visitor_goes_back_to_where_they_stood()
    {
        double time = Clock.Time;
        game.Play(1).Click("Advice_Not_Today").Play(0.5f);
        Assert.Equal(time, Clock.Time);
        game.Click("Advice_Close").Play(1);

        var body = visitor.Object;
        var (position, scale, layer) = (body.Position, body.LocalScale, body.Layer);
        Manager.source = visitor;
        Manager.RequestAndStart(Manager.testResult!.request);
        game.Play(0.5f);
        var setCamera = World.GetAll<RecommendationSet>()[0].Camera;
        Assert.InRange(setCamera.ToViewport(body.Position).X, 0.05f, 0.25f);
        Assert.True(body.IsInLayer(setCamera.LayerMask));

        Manager.Abort();
        Manager.Close();
        Assert.Equal((scale, layer), (body.LocalScale, body.Layer));
        Assert.InRange(Vector3.Distance(position, body.Position), 0, 0.05f);        // the walk of one frame
    }

    [Fact]
    public void The_escape_menu_blocks_the_shelves_and_gives_the_request_back()
    {
        var best = BestBook;
        game.Click(best).Press(Key.Escape).Play(0.5f);
        game.Click(ShownBooks.First(book => book != best && book.GetViewportRect().Centre.Y < 0.3f)).Press(Key.E);
        game.Press(Key.Backspace).Play(0.5f);

        Assert.True(GameTimeManager.IsPaused);
        AssertSells(best, () => game.Click("Advice_Recommend"));
    }

    [Fact]
    public void A_change_of_language_words_the_request_and_then_the_reply_again()
    {
        var best = BestBook;
        string english = Words;
        game.Click(best);
        SwitchTo("de");
        Assert.NotEqual(english, Words);
        Assert.Equal(Manager.request!.description, Words);
        Assert.Equal(best, Manager.SelectedBook);

        game.Click("Advice_Not_Today");
        string german = Words;
        SwitchTo("en");
        Assert.NotEqual(german, Words);
        Assert.Equal(Manager.testResult!.reply, Words);
    }

    [Fact]
    public void Leaving_the_location_in_the_middle_closes_the_screen_and_lets_time_run()
    {
        game.Click(BestBook);
        game.GoTo(SceneLoader.MAP_SCENE);

        AssertClosed();
        Assert.Null(LightGradients.IndoorMood);
    }

    void AssertSells(BookInShelf book, Action recommend)
    {
        var (genre, profile) = (book.Genre, book.GetProfile());
        int soldWhenAnnounced = 0;
        Inventory.OnSale += sold => soldWhenAnnounced = Location.Current!.Data.soldBooks[(int)sold];
        recommend();

        Assert.Equal(profile, Manager.testResult?.bookProfile);
        Assert.Equal(Manager.testResult!.reply, Words);
        Assert.Equal((Genre.None, 95, moneyBefore + 10), (book.Genre, ShelvedBooks, (int)Inventory.Instance.money));
        Assert.Equal((1, 1), (DayData.Today.SuccessfullRecommendations, Location.Current!.Data.soldBooks[(int)genre]));
        Assert.Equal(1, soldWhenAnnounced);
    }

    void DeclineAndClose(SimulatedGamepad gamepad)
    {
        game.Press(gamepad, GamepadElement.DPadRight).Press(gamepad, GamepadElement.East).Play(0.5f);
        game.Press(gamepad, GamepadElement.East);
        AssertClosed();
    }

    static void AssertBubbleCoversNoBook()
    {
        var bubble = GameHost.Find<UIObject>("RequestBubble");
        float bubbleBottom = bubble.LocalToCanvas(bubble.Rectangle.BottomLeft).Y / bubble.Canvas!.Height + 0.5f;
        Assert.All(ShownBooks, book => Assert.True(book.GetViewportRect().Top <= bubbleBottom));
    }

    void AssertClosed()
    {
        game.Play(0.5f);
        Assert.False(UIManager.GetScreen<RecommendationScreen>().Active);
        Assert.False(GameTimeManager.IsPaused);
        Assert.True(MainCamera.camera!.Enabled);
    }

    void SwitchTo(string language)
    {
        SettingID.Language.TrySetValue(language);
        game.Until(() => LocalizationManager.currentLanguage == language && !LocalizationManager.IsSwitchingLanguage);
        game.Play(1);
    }

    // The system makes the first finger act as the mouse too.
    void Slide(Vector2 from, Vector2 to)
    {
        SimulatedInput.Touch(0, from, TouchPhase.Began);
        SimulatedInput.MoveMouseTo(from);
        SimulatedInput.Press(PointerButton.Left);
        game.Play(0.05f);
        SimulatedInput.Touch(0, to, TouchPhase.Moved);
        SimulatedInput.MoveMouseTo(to);
        game.Play(0.05f);
        SimulatedInput.Release(PointerButton.Left);
        SimulatedInput.Touch(0, to, TouchPhase.Ended);
        game.Play(0.05f);
    }

    void CollectError(LogLevel level, string line)
    {
        if (level is LogLevel.Error or LogLevel.Exception) errors.Add(line);
    }
}
