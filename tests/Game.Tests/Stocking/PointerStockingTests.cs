using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class PointerStockingTests : StockingTest
{
    [Theory]
    [InlineData(2, 2, "..C..... ........")]
    [InlineData(1, 6, ".CCCCCC. ........")]
    [InlineData(10, 5, ".....CCC CCC.....")]
    public void A_fast_drag_paints_every_position_that_it_passes(int from, int to, string expected)
    {
        Drag(PointerButton.Left, PointAt(from), PointAt(to));

        Assert.Equal(expected, Spell());
        Assert.Equal("........ ........", Spell(level: 1));
        Assert.Equal(30 - expected.Count('C'), InStorage(Genre.Crime));
    }

    [Theory]
    [InlineData(0, 5, "KKCCKK.. ........")]
    [InlineData(2, 5, "..KKKK.. ........")]
    public void A_drag_that_begins_on_a_gap_leaves_the_books_that_it_passes(int from, int to, string expected)
    {
        Drag(PointerButton.Left, PointAt(2), PointAt(3));
        game.Click("Kids");
        Drag(PointerButton.Left, PointAt(from), PointAt(to));

        Assert.Equal(expected, Spell());
    }

    [Fact]
    public void Painting_over_and_erasing_return_books_to_storage()
    {
        Drag(PointerButton.Left, PointAt(0), PointAt(7));
        game.Click("Kids");
        Drag(PointerButton.Left, PointAt(1), PointAt(2));
        Drag(PointerButton.Right, PointAt(2), PointAt(4));

        Assert.Equal("CK...CCC ........", Spell());
        Assert.Equal((26, 29), (InStorage(Genre.Crime), InStorage(Genre.Kids)));
    }

    [Fact]
    public void Running_out_is_reported_once_a_stroke_and_ends_when_a_book_comes_back()
    {
        int failures = 0;
        Shelf.OnFailedToSetGenre += _ => failures++;

        game.Press(Key.Digit2);
        Drag(PointerButton.Left, PointAt(0), PointAt(12));
        Assert.Equal((1, true), (failures, StockingScreen.IsSelectedGenreEmpty));
        Assert.Equal(3, Spell().Count('D'));

        Drag(PointerButton.Left, PointAt(0, level: 0));
        Assert.Equal(2, failures);

        Drag(PointerButton.Right, PointAt(0), PointAt(15));
        Assert.False(StockingScreen.IsSelectedGenreEmpty);
    }

    [Theory]
    [InlineData(Genre.Kids, PointerButton.Left, 5, "CCKKKKKK ........")]
    [InlineData(Genre.Kids, PointerButton.Left, 1, "KK...... ........")]
    [InlineData(Genre.Drama, PointerButton.Left, 7, "CCDDD... ........")]
    [InlineData(Genre.None, PointerButton.Left, 1, "CC...... ........")]
    [InlineData(Genre.Kids, PointerButton.Right, 1, "........ ........")]
    public void A_fill_replaces_the_run_under_the_pointer_while_storage_lasts(
        Genre genre, PointerButton button, int index, string expected)
    {
        Drag(PointerButton.Left, PointAt(0), PointAt(1));
        bool hasFailed = false;
        Shelf.OnFailedToSetGenre += _ => hasFailed = true;
        StockingScreen.SelectedGenre = genre;

        SimulatedInput.Press(Key.LeftShift);
        Drag(button, PointAt(index));

        Assert.Equal(expected, Spell());
        Assert.False(hasFailed);
    }

    [Theory]
    [InlineData(0, Genre.Crime)]
    [InlineData(1, Genre.None)]
    public void The_eyedropper_picks_a_genre_and_wins_over_the_fill(int index, Genre expected)
    {
        Drag(PointerButton.Left, PointAt(0));
        game.Click("Kids");

        SimulatedInput.Press(Key.LeftControl);
        SimulatedInput.Press(Key.LeftShift);
        Drag(PointerButton.Left, PointAt(index));

        Assert.Equal(expected, StockingScreen.SelectedGenre);
        Assert.Equal("C....... ........", Spell());
    }

    [Fact]
    public void A_press_on_a_button_or_in_the_menu_paints_nothing()
    {
        Drag(PointerButton.Left, GameHost.Find<UIObject>("Kids").GetViewportBounds().Centre * Screen.Size, PointAt(3));
        game.Press(Key.Escape).Play(0.5f).Press(Key.Digit2);
        Drag(PointerButton.Left, PointAt(0), PointAt(15));

        Assert.Equal("........ ........", Spell());
        Assert.Equal(Genre.Crime, StockingScreen.SelectedGenre);
    }

    [Fact]
    public void One_finger_paints_and_two_clear_even_when_they_lift_one_after_the_other()
    {
        Touch(1, PointAt(0), TouchPhase.Began);
        Touch(1, PointAt(7), TouchPhase.Moved);
        Touch(1, PointAt(7), TouchPhase.Ended);
        Assert.Equal("CCCCCCCC ........", Spell());

        var apart = new Vector2(0, 10);
        Touch(1, PointAt(2) + apart, TouchPhase.Began);
        Touch(2, PointAt(2) - apart, TouchPhase.Began);
        Touch(1, PointAt(4) + apart, TouchPhase.Moved);
        Touch(2, PointAt(4) - apart, TouchPhase.Moved);
        Touch(2, PointAt(4) - apart, TouchPhase.Ended);
        Touch(1, PointAt(4) + apart, TouchPhase.Ended);
        Assert.Equal("CC...CCC ........", Spell());
    }

    [Fact]
    public void A_tap_paints_but_the_first_of_two_fingers_does_not()
    {
        Touch(1, PointAt(1), TouchPhase.Began);
        Touch(1, PointAt(1), TouchPhase.Ended);

        Touch(1, PointAt(3), TouchPhase.Began);
        Touch(2, PointAt(7), TouchPhase.Began);
        game.Play(0.3f);
        Touch(2, PointAt(7), TouchPhase.Ended);
        Touch(1, PointAt(3), TouchPhase.Ended);

        Assert.Equal(".C...... ........", Spell());
    }

    [Fact]
    public void Button_prompts_vanish_under_touch_and_return_with_the_keyboard()
    {
        Touch(1, PointAt(1), TouchPhase.Began);
        Touch(1, PointAt(1), TouchPhase.Ended);
        Assert.Empty(GetGlyphs());

        game.Press(Key.E).Play(0.1f);
        Assert.NotEmpty(GetGlyphs());

        static IEnumerable<Label> GetGlyphs() =>
            World.GetAll<Label>(activeOnly: true).Where(static label => label.Parent is ButtonPrompt);
    }

    [Fact]
    public void Letting_go_of_a_modifier_before_the_button_does_not_resume_the_last_stroke()
    {
        Drag(PointerButton.Left, PointAt(0));

        SimulatedInput.MoveMouseTo(PointAt(6));
        SimulatedInput.Press(Key.LeftControl);
        SimulatedInput.Press(PointerButton.Left);
        game.Play(0.1f);
        SimulatedInput.Release(Key.LeftControl);
        game.Play(0.1f);

        Assert.Equal("C.....C. ........", Spell());
    }

    [Fact]
    public void A_shelf_is_tagged_with_the_genre_that_it_holds_most_of_until_it_is_empty()
    {
        Drag(PointerButton.Left, PointAt(0), PointAt(1));
        game.Click("Kids");
        Drag(PointerButton.Left, PointAt(2), PointAt(4));
        Assert.Equal(Genre.Kids, Assert.Single(World.GetAll<ShelfTag>(activeOnly: true)).Genre);

        Drag(PointerButton.Right, PointAt(0), PointAt(7));
        game.Click("Crime").Play(0.1f);
        Assert.Empty(World.GetAll<ShelfTag>(activeOnly: true));
    }

    [Fact]
    public void A_second_visit_keeps_books_and_genre_and_reports_each_book_once()
    {
        game.Click("Kids");
        Drag(PointerButton.Left, PointAt(0));
        game.Click("Stocking_To_Map").UntilIn(SceneLoader.MAP_SCENE);
        Enter(SceneLoader.STOCKING_SCREEN_SCENE);

        int placed = 0;
        CMSManager.Get<ScriptableEvent>("event_OnBookPlaced").AddListener(() => placed++);
        Drag(PointerButton.Left, PointAt(0), PointAt(1));

        Assert.Equal("KK...... ........", Spell());
        Assert.Equal(1, placed);
    }

    void Drag(PointerButton button, params Vector2[] points)
    {
        SimulatedInput.MoveMouseTo(points[0]);
        game.Play(0.05f);
        SimulatedInput.Press(button);
        foreach (var point in points)
        {
            SimulatedInput.MoveMouseTo(point);
            game.Play(0.05f);
        }
        SimulatedInput.Release(button);
        game.Play(0.2f);
    }

    void Touch(int finger, Vector2 point, TouchPhase phase)
    {
        SimulatedInput.Touch(finger, point, phase);

        // The system makes the first finger act as the mouse too.
        if (finger == 1) SimulatedInput.MoveMouseTo(point);
        if (finger == 1 && phase is TouchPhase.Began) SimulatedInput.Press(PointerButton.Left);
        if (finger == 1 && phase is TouchPhase.Ended) SimulatedInput.Release(PointerButton.Left);
        game.Play(0.05f);
    }
}
