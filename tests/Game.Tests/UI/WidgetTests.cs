using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the small UI components that screens are put together from.</summary>
public class WidgetTests : GameTest
{
    readonly ScriptableToggle toggle = new() { name = "toggle_First" };
    readonly ScriptableToggle other = new() { name = "toggle_Second" };

    public WidgetTests() => InputPlayer.Load("content/input/actions.json");

    [Fact]
    public void A_sheet_fits_a_smaller_canvas_in_the_frame_in_which_that_changes()
    {
        var sheet = new ScreenSheet("Sheet");
        var canvas = World.Add(new Canvas { Children = [sheet] });
        Frame.Step(0.1f);

        canvas.ReferenceResolution /= 2;
        Frame.Step(0.1f);

        Assert.Equal(0.5f, sheet.LocalScale.X, 0.01f);
    }

    [Theory]
    [InlineData(new[] { 40, 40, 40 }, "0,0 0,40 200,0")]
    [InlineData(new[] { 40, 60, 1 }, "0,0 0,40 200,0")]
    [InlineData(new[] { 150, 40, 150, 40 }, "0,0 200,0 400,0 600,0")]       // what is too tall has its own column
    public void A_column_that_is_full_continues_in_the_next(int[] heights, string expected)
    {
        var group = Show(new DynamicHeightGridLayoutGroup
        {
            widthPerCell = 200, Size = new(500, 100),
            Children = [.. heights.Select(static height => new UIObject { Size = new(80, height) })],
        });
        var positions = group.Children.Cast<UIObject>().Select(child =>
        {
            var topLeft = child.LocalToCanvas(new(child.Rectangle.X, child.Rectangle.Top));
            return $"{topLeft.X + 250},{50 - topLeft.Y}";
        });
        Assert.Equal(expected, string.Join(' ', positions));
    }

    [Fact]
    public void Children_gather_in_the_middle_of_their_arc_and_unfold_to_where_they_were()
    {
        var group = Show(new CircularLayoutGroup
        {
            Size = new(400), Children = [new UIObject { Size = new(100, 20) }, new UIObject { Size = new(100, 20) }],
        });
        Vector2[] atRest = GetPositions();
        AssertNear([new(-94.39f, 33.02f), new(-94.39f, -33.02f)], atRest);

        group.UnfoldChildren();
        Play(0.05f);
        Assert.True(GetPositions()[0].Y < atRest[0].Y - 1);
        Play(0.5f);
        AssertNear(atRest, GetPositions());

        group.autoSpaceChildren = true;
        group.autoSpacingAngle = 360;
        Play(0.05f);
        Vector2[] fullCircle = GetPositions();
        group.autoSpacingAngle = 400;
        Play(0.05f);
        AssertNear(fullCircle, GetPositions());

        Vector2[] GetPositions() =>
            [.. group.Children.Select(static child => new Vector2(child.LocalPosition.X, child.LocalPosition.Y))];

        static void AssertNear(Vector2[] expected, Vector2[] actual) =>
            Assert.All(expected.Zip(actual), static pair => Assert.True((pair.First - pair.Second).Length() < 0.1f));
    }

    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(500, 0.5f, 0.5f)]
    [InlineData(1000, 0, 1)]
    public void A_scroll_view_brings_a_child_to_its_middle_as_far_as_it_can(
        float distance, float vertical, float horizontal)
    {
        var child = new UIObject { Anchor = Anchors.TopLeft, Offset = new(distance, -distance), Size = new(0) };
        var view = Show(new ScrollView
        {
            IsHorizontal = true, Size = new(300), Content = new UIObject { Size = new(1000), Children = [child] },
        });
        Assert.Equal(vertical, view.GetNormalizedPositionToBringChildInto(child), 0.001f);
        Assert.Equal(horizontal, view.GetNormalizedPositionToBringChildIntoHorizontal(child), 0.001f);

        view.SnapContentToPositionToBringChildIntoView(child);
        Assert.Equal(new Vector2(0, vertical), view.NormalizedPosition);
    }

    [Fact]
    public void A_text_follows_its_colour_while_it_is_shown()
    {
        Colour red = "#FF0000", blue = "#0000FF";
        var colour = new ConditionalColor { conditional = toggle, trueColor = red, falseColor = blue };
        var text = Show(new Label { Components = [new DynamicFontColor(colour)] });
        Assert.Equal(blue, text.Colour);
        toggle.SetState(true);
        Play(0.05f);
        Assert.Equal(red, text.Colour);

        text.Active = false;
        toggle.SetState(false);
        Play(0.05f);
        Assert.Equal(red, text.Colour);
    }

    [Fact]
    public void A_booklet_is_open_only_while_its_toggle_is_on_and_its_condition_holds()
    {
        UIObject closed = new() { Offset = new(0, -100) }, open = new(), page = new() { Offset = new(0, -100) };
        var booklet = new BookletVerticalAdjuster(toggle)
        {
            bookletRectTransform = page, canvasGroup = page, closedPosition = closed, openPosition = open,
            movementSpeed = 1000, movementCurve = Easing.Linear, andCondition = other,
        };
        Show(new UIObject { Children = [closed, open, page], Components = [booklet] });
        Play(0.5f);
        toggle.SetState(true);
        Play(0.5f);
        Assert.Equal((false, -100), (page.Active, page.Offset.Y));

        other.SetState(true);
        Play(0.05f);
        float halfWay = page.Offset.Y;
        Assert.InRange(halfWay, -60, -40);

        toggle.SetState(false);                 // turns round where it is
        Play(0.02f);
        Assert.InRange(page.Offset.Y, -80, halfWay);
        Play(0.5f);
        Assert.Equal((false, -100), (page.Active, page.Offset.Y));

        toggle.SetState(true);
        Play(0.5f);
        Assert.Equal((true, 0, 1, true), (page.Active, page.Offset.Y, page.Alpha, !page.IsLeaving));
    }

    [Fact]
    public void A_grid_fades_in_at_every_change_but_the_first()
    {
        var header = new UIObject { Offset = new(10, 0) };
        var grid = new Grid { Rows = 1 };
        var transitions = new DynamicGrid(grid) { _headerGroup = header };
        Show(new UIObject { Children = [header, grid], Components = [transitions] });

        transitions.TransitionTo(new Grid { Rows = 2, CellSize = new(50), Spacing = 4, Padding = new(8) });
        Assert.Equal((2, new(50), 4, 8, 1), (grid.Rows, grid.CellSize, grid.Spacing, grid.Padding.Left, grid.Alpha));

        transitions.TransitionTo(new Grid { Rows = 3 });
        Assert.Equal((3, 0, new(100, 0)), (grid.Rows, grid.Alpha, header.Offset));
        Play(0.3f);
        Assert.Equal((1, 1, new(10, 0)), (grid.Alpha, header.Alpha, header.Offset));

        transitions.TransitionTo(rows: 5, cellSize: new(200), spacing: new(6, 9), paddingLeft: 20, duration: 1);
        Play(0.5f);
        Assert.True(grid.Rows is 4 or 5 && grid.CellSize.X is > 100 and < 200);
        Play(0.6f);
        Assert.Equal((5, new(200), 20), (grid.Rows, grid.CellSize, grid.Padding.Left));
        Assert.Equal((6, 9), (grid.Spacing, grid.RowSpacing));
    }

    [Fact]
    public void A_sign_on_something_askew_stands_upright_when_it_appears()
    {
        var sign = new UIObject();
        var board = Show(new UIObject { LocalAngles = new(0, 0, 30), Children = [sign] });
        WrittenComponents.Attach<CounteractParentRotation>(sign);
        Assert.Equal(0, Tilt(), 0.01f);

        board.LocalAngles = default;
        Assert.Equal(-30, Tilt(), 0.01f);       // it does not follow what happens later
        sign.Active = false;
        sign.Active = true;
        Assert.Equal(0, Tilt(), 0.01f);

        float Tilt() => sign.Rotation.ToDegrees().Z;
    }

    [Fact]
    public void A_painterly_sign_fades_with_its_label()
    {
        var sign = new PainterlyUIObject();
        var label = new Label { Alpha = 0.5f, Components = [sign] };
        var panel = Show(new UIObject { Children = [label] });
        WrittenComponents.Attach<CanvasGroupMember>(label);
        Play(0.05f);
        Assert.Equal((0.5f, true), (sign.GetAlpha(), sign.alpha.active));
        panel.Alpha = 0.5f;
        Play(0.05f);
        Assert.Equal(0.25f, sign.GetAlpha());
    }

    [Fact]
    public void A_button_that_may_hide_shows_for_three_seconds_after_a_press()
    {
        var button = Show(new RoundButton("settings"));
        var hiding = WrittenComponents.Attach<TouchEscapeButtonHide>(button, "\"allowedToHide\": false");
        button.Active = false;
        hiding.allowedToHide = toggle;
        button.Active = true;
        Play(4);
        Assert.True(IsShown());

        toggle.SetState(true);
        Assert.False(IsShown());
        Press();
        Assert.True(IsShown());
        Play(2);
        Press();                                // does not extend the time
        Play(1.1f);
        Assert.False(IsShown());

        toggle.SetState(false);
        Play(4);
        Assert.True(IsShown());

        bool IsShown() => button is { Alpha: 1, Interactable: true, BlocksPointer: true };

        static void Press()
        {
            SimulatedInput.Press(Key.Enter);
            Play(0.02f);
            SimulatedInput.Release(Key.Enter);
            Play(0.02f);
        }
    }

    [Fact]
    public void The_ring_of_a_hold_button_fills_in_the_time_of_a_long_press_unless_it_is_released()
    {
        string events = "";
        float seconds = InputPlayer.Instance!.LongPressTime;
        var prompt = Show(new ButtonPrompt(InputActionIds.UISubmit, hasRing: true)
        {
            onStart = () => events += "start ",
            onReset = () => events += "reset ",
            onFinish = () => events += "finish ",
        });
        var ring = prompt.GetAll<Image>()[1];
        events = "";

        prompt.StartFill();
        Play(seconds / 2);
        Assert.InRange(ring.FillAmount, 0.1f, 0.9f);
        prompt.ResetFill();
        Play(seconds);
        Assert.Equal(("start reset ", 0), (events, ring.FillAmount));

        prompt.StartFill();
        Play(seconds + 0.05f);
        Assert.Equal(("start reset start finish ", 1), (events, ring.FillAmount));

        prompt.Active = false;
        prompt.Active = true;
        Assert.Equal(0, ring.FillAmount);
    }

    [Fact]
    public void The_build_version_has_a_v_before_it() =>
        Assert.Matches(@"^v\d+\.\d+\.\d+$", new BuildVersion().ShownText);

    /// <summary>Adds an element to the world and plays until it is laid out.</summary>
    T Show<T>(T element) where T : UIObject
    {
        World.Add(new Canvas { Children = [element] });
        Play(0.05f);
        return element;
    }
}
