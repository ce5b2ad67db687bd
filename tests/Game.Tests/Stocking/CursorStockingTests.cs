using Engine;
using Framework;
using Xunit;
using static Engine.GamepadElement;

namespace Game.Tests;

public sealed class CursorStockingTests : StockingTest
{
    readonly SimulatedGamepad gamepad = new();

    public CursorStockingTests() => game.Play(0.05f).Press(gamepad, North);

    /// <summary>The cursor's level, and its position along that level through all bookcases.</summary>
    static (int Level, int Index) Cursor
    {
        get
        {
            var book = BookInShelf.CurrentBookInShelf!;
            return (book.shelf.Height, GetLevel(book.shelf.Height).IndexOf(book));
        }
    }

    /// <summary>What the prompts say, except for those that are faint.</summary>
    static string Prompts
    {
        get
        {
            var prompts = World.GetAll<ActionPrompt>(activeOnly: true).Where(static prompt => prompt.Alpha == 1);
            return string.Join(", ", prompts.Select(static prompt => prompt.GetAll<Label>().Last().ShownText));
        }
    }

    public override void Dispose()
    {
        gamepad.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData("", 2, 0)]
    [InlineData("RRRD", 1, 3)]
    [InlineData("RRRRRRRR", 2, 8)]
    [InlineData("RRRRRRRRL", 2, 7)]
    [InlineData("RRRRRRRRRDDU", 1, 9)]
    [InlineData("DL", 2, 15)]
    [InlineData("DLR", 1, 0)]
    [InlineData("L", 0, 15)]
    [InlineData("U", 2, 0)]
    [InlineData("RRDDDLU", 0, 2)]
    public void The_cursor_walks_from_book_to_book_across_shelves_and_levels(string moves, int level, int index)
    {
        Move(moves);

        Assert.Equal((level, index), Cursor);
        Assert.Equal(BookInShelf.CurrentBookInShelf!.shelf.Object, NavigatableBase.currentElement!.Object);
    }

    [Fact]
    public void The_cursor_goes_on_from_where_it_was_before_the_mouse_was_used()
    {
        Move("RRR");
        game.Click(PointAt(10)).Press(Key.Right);

        Assert.Equal((2, 4), Cursor);
    }

    [Fact]
    public void The_cursor_begins_at_the_first_gap()
    {
        Hold(South, () => Move("RR"));
        Enter(SceneLoader.MAP_SCENE);
        Enter(SceneLoader.STOCKING_SCREEN_SCENE);

        Assert.Equal((2, 3), Cursor);
    }

    [Fact]
    public void A_held_button_paints_or_clears_whatever_the_cursor_reaches()
    {
        Move("RRRRRR");
        Hold(South, () =>
        {
            Move("RRR");
            game.Press(gamepad, RightShoulder);
        });
        Assert.Equal("......CC CD......", Spell());

        Hold(West, () => Move("LL"));
        Assert.Equal("......C. ........", Spell());
    }

    [Fact]
    public void A_button_held_from_a_gap_on_leaves_the_books_that_the_cursor_passes()
    {
        Move("RR");
        Hold(South, () => Move("R"));
        Move("LLL");
        game.Press(gamepad, RightShoulder);
        Hold(South, () => Move("RRRR"));

        Assert.Equal("DDCCD... ........", Spell());
    }

    [Fact]
    public void The_triggers_fill_and_empty_a_run()
    {
        Pull(RightTrigger);
        Assert.Equal("CCCCCCCC ........", Spell());

        Pull(LeftTrigger);
        Assert.Equal("........ ........", Spell());
    }

    [Fact]
    public void Filling_beside_books_of_the_genre_fills_the_nearest_gap()
    {
        Hold(South, () => Move("R"));
        Pull(RightTrigger);
        Assert.Equal("CCCCCCCC ........", Spell());

        Pull(RightTrigger);
        Assert.Equal("CCCCCCCC ........", Spell());
    }

    [Fact]
    public void The_second_stick_repeats_quickly_and_enters_a_shelf_from_its_near_end()
    {
        gamepad.SetAxis(RightStickX, -1);
        game.Play(0.5f);

        Assert.Equal((0, 13), Cursor);
    }

    [Fact]
    public void The_prompts_say_what_the_buttons_would_do_to_the_marked_position()
    {
        Assert.Equal("Add one, Fill the gap", Prompts);

        game.Press(gamepad, South);
        Assert.Equal("Take back, Fill the gap", Prompts);         // another book of this genre changes nothing

        game.Press(gamepad, RightShoulder);
        Assert.Equal("Swap it, Take back, Swap them all", Prompts);

        game.Press(gamepad, RightShoulder);
        Assert.Equal("Take back", Prompts);                         // storage has no book of this genre

        Move("DDD");                                                // to an exit button, which the buttons press
        Assert.Equal("Choose", Prompts);
    }

    [Fact]
    public void After_the_last_place_comes_the_button_that_opens_the_shop()
    {
        Move("DD" + new string('R', 15));                           // the last place of the lowest shelf
        Assert.NotNull(NavigatableBase.currentElement!.Object.Get<Shelf>());

        Move("R");
        Assert.IsType<StockingScreenContinueButton>(NavigatableBase.currentElement!.Object);
    }

    [Fact]
    public void The_press_that_closes_the_menu_paints_nothing()
    {
        game.Press(gamepad, Start).Play(0.5f);
        Hold(South, () => game.Play(1));

        Assert.Null(ModalStack.Top);
        Assert.Equal("........ ........", Spell());
    }

    [Fact]
    public void The_keyboard_alone_stocks_and_opens_the_shop()
    {
        game.Press(Key.Right).Press(Key.Digit6).Press(Key.Enter).Press(Key.Right).Press(Key.Q).Press(Key.Digit1);
        SimulatedInput.Press(Key.LeftShift);
        game.Press(Key.Enter).Play(0.2f);
        SimulatedInput.Release(Key.LeftShift);
        game.Press(Key.Right).Press(Key.V);
        Assert.Equal(".KC.CCCC ........", Spell());

        game.Press(Key.Down).Press(Key.Down).Press(Key.Down).Press(Key.Enter).UntilIn("MarketSquare");
    }

    void Move(string moves)
    {
        foreach (char move in moves)
            game.Press(gamepad, move switch { 'L' => DPadLeft, 'R' => DPadRight, 'U' => DPadUp, _ => DPadDown });
    }

    void Hold(GamepadElement button, Action meanwhile)
    {
        gamepad.Press(button);
        game.Play(0.05f);
        meanwhile();
        gamepad.Release(button);
        game.Play(0.05f);
    }

    void Pull(GamepadElement trigger)
    {
        gamepad.SetAxis(trigger, 1);
        game.Play(0.2f);
        gamepad.SetAxis(trigger, 0);
        game.Play(0.05f);
    }
}
