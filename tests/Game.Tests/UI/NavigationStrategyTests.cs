/*
 * Checks which element a NavigationBehavior chooses. Load builds a strategy from JSON text, and a
 * test then either asks it through GetNextNavigatable or sets it as the moveBehavior of a button,
 * calls HandleMoveInput and reads Focus. Buttons go onto the screen inherited from NavigationTest,
 * which is destroyed after each test. The game and gamepad are shared by the tests of this class,
 * so whatever a test changes outside its screen has to be put back.
 */
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests what the navigation strategies pick, written as content writes them.</summary>
public sealed class NavigationStrategyTests(NavigationFixture fixture) : NavigationTest(fixture)
{
    /// <summary>
    /// Canvases that a test adds beside the inherited screen. Dispose destroys them, or their
    /// groups would still be candidates when a later test asks for a priority.
    /// </summary>
    readonly List<Canvas> canvases = [];

    public override void Dispose()
    {
        foreach (var canvas in canvases) canvas.Destroy();
        base.Dispose();
    }

    /// <summary>
    /// Each diagonal falls to one quarter only: 45 degrees to Up, 135 to Left, 225 to Down and 315
    /// to Right. The first row is a tilt of about 0.28, which is too small to count as a direction.
    /// </summary>
    [Theory]
    [InlineData(0.2f, 0.2f, MoveDirection.None)]
    [InlineData(0.3f, 0.5f, MoveDirection.Up)]
    [InlineData(0.5f, -0.3f, MoveDirection.Right)]
    [InlineData(1, 1, MoveDirection.Up)]
    [InlineData(-1, 1, MoveDirection.Left)]
    [InlineData(-1, -1, MoveDirection.Down)]
    [InlineData(1, -1, MoveDirection.Right)]
    public void A_direction_belongs_to_the_quarter_that_begins_at_its_clockwise_end(
        float x, float y, MoveDirection expected) =>
        Assert.Equal(expected, NavigationBehavior.Get4Direction(new(x, y)));

    // Above the focused button lies "Up", on its right "Near" and "Far", and on its left a group with "In" and "Out".
    [Theory]
    [InlineData("\"GetNextDirection\"", 1, 0, "Near")]
    [InlineData("\"GetNextDirectionInOtherGroup\"", 1, 0, "Out")]
    [InlineData("\"GetNextDirectionInSamePriority\"", -1, 0, "In")]
    [InlineData("""{ "kind": "GetNextDirectionInPriorityRange", "minPrio": 1, "maxPrio": 9 }""", 1, 0, "Start")]
    [InlineData("\"GetNextHorizontally\"", 1, 0, "Low")]
    [InlineData("\"GetNextHorizontally\"", 0, 1, "Start")]
    [InlineData("\"GetNextVertically\"", 0, 1, "Up")]
    [InlineData("""{ "kind": "GetNextVertically", "wrapAround": true }""", 0, -1, "Low")]
    [InlineData("""{ "kind": "GetNext4Directions", "left": "GetNextDirection" }""", -1, 0, "In")]
    [InlineData("""{ "kind": "GetNext4Directions", "left": "GetNextDirection" }""", 1, 0, "Start")]
    [InlineData("""{ "kind": "GetNext8Directions", "upRight": "GetNextVertically" }""", 0.7f, 0.7f, "Up")]
    [InlineData("""{ "kind": "GetNext8Directions", "upRight": "GetNextVertically" }""", 0, 1, "Start")]
    [InlineData("\"ClosestElementNavigationBehaviour\"", 1, 0, "Start")]
    [InlineData("""
        { "kind": "TryNavigationBehaviour", "defaultBehavior": "GetNextVertically", "fallbackBehavior": "GetNextDirection" }
        """, -1, 0, "In")]
    [InlineData("""
        { "kind": "OverwriteDirectionNavigationBehaviour", "direction": [0, 1], "navigationBehavior": "GetNextDirection" }
        """, 1, 0, "Up")]
    [InlineData("""
        { "kind": "ConditionalNavigationBehavior", "condition": false, "behaviorOnTrue": "GetNextDirection" }
        """, 1, 0, "Start")]
    [InlineData("""
        { "kind": "IfCurrentNavigatableElement", "navigationBehavior": "GetNextDirection" }
        """, 1, 0, "Near")]
    public void A_strategy_picks_the_next_focus(string strategy, float x, float y, string expected)
    {
        // The layout separates the strategies. Low is only 150 to the right but 450 down, so
        // GetNextHorizontally, which goes by the horizontal distance, prefers it to Near at 300,
        // while GetNextDirection prefers Near.
        AddButton("Start", 0, 0);
        AddButton("Up", 0, 300);
        AddButton("Near", 300, 0);
        AddButton("Far", 600, 0);
        AddButton("Low", 150, -450);
        screen.Add(new UIObject
        {
            Components = [new NavigatableGroup { moveBehavior = null }],
            Children = [CreateButton("In", -300), CreateButton("Out", -600)],
        });
        // Neither group has a move behaviour of its own now, so the strategy on "Start" alone
        // decides. An expected "Start" therefore means that the strategy found nothing and the
        // focus stayed.
        screen.Get<NavigatableGroup>()!.moveBehavior = null;
        UseGamepad();

        var start = Control("Start").Navigatable;
        start.moveBehavior = Load(strategy);
        start.SetSelected();
        // The direction is passed in directly, so it needs no frame and is not tied to what a
        // stick or pad can send.
        start.HandleMoveInput(new(x, y));

        Assert.Equal(expected, Focus);
    }

    // The focus went from "Start" into a group with "First" and "Second". The group leaves moves to its members.
    [Theory]
    [InlineData("\"SelectLastNavigationBehaviour\"", false, "First")]
    [InlineData("""
        { "kind": "ExecuteOnParent", "navigationBehavior": "SelectLastNavigationBehaviour" }
        """, false, "Start")]
    [InlineData("""
        { "kind": "SubmitHeldNavigationBehaviour", "onSubmitHeld": "SelectLastNavigationBehaviour" }
        """, false, "Second")]
    [InlineData("""
        { "kind": "SubmitHeldNavigationBehaviour", "onSubmitHeld": "SelectLastNavigationBehaviour" }
        """, true, "First")]
    public void A_member_of_a_group_decides_its_own_moves(string strategy, bool holdsSubmit, string expected)
    {
        AddButton("Start", 0, 0);
        var group = new NavigatableGroup { moveBehavior = new ExecuteChildBehaviour() };
        var (first, second) = (CreateButton("First", 300), CreateButton("Second", 600));
        screen.Add(new UIObject { Components = [group], Children = [first, second] });
        // Only the inner group keeps a behaviour, the one that hands the move on to its focused
        // member.
        screen.Get<NavigatableGroup>()!.moveBehavior = null;
        UseGamepad();
        // These two calls build the history that the strategies look back on: Start, First,
        // Second. Seen from the button, the last element is "First"; seen from its parent group,
        // it is "Start", where the focus was before it entered the group.
        first.Navigatable.SetSelected();
        second.Navigatable.SetSelected();
        second.Navigatable.moveBehavior = Load(strategy);

        if (holdsSubmit) gamepad.Press(GamepadElement.South);
        // The game has to run once with the button down, or the strategy would not see it as held
        // when the move arrives.
        game.Play(0.05f);
        second.Navigatable.HandleMoveInput(new(0, 1));
        // The release comes after the move, and a moment of play follows so that the game notices
        // it before the next test uses the same gamepad.
        gamepad.Release(GamepadElement.South);
        game.Play(0.05f);

        Assert.Equal(expected, Focus);
    }

    [Theory]
    [InlineData("\"HighestPriorityGroupNavigationBehaviour\"", new[] { 3, 7, 7 }, 1)]
    [InlineData("\"HighestPriorityGroupNavigationBehaviour\"", new[] { 0, -5 }, -1)]
    [InlineData("\"LowestPriorityGroupNavigationBehaviour\"", new[] { 3, -8, 7 }, 1)]
    [InlineData("\"LowestPriorityNavigatable\"", new[] { 3, -8, 7 }, 1)]
    [InlineData("""{ "kind": "SelectGroupOfPriorityNavigationBehaviour", "priority": 7 }""", new[] { 3, 7, 7 }, 1)]
    [InlineData("""{ "kind": "SelectGroupOfPriorityNavigationBehaviour", "priority": 4 }""", new[] { 3, 7, 7 }, -1)]
    public void A_strategy_picks_a_group_by_its_priority(string strategy, int[] priorities, int expected)
    {
        NavigatableGroup[] groups = [.. priorities.Select(static priority => new NavigatableGroup { Priority = priority })];
        // Each group gets a canvas of its own and a member.
        foreach (var group in groups)
            canvases.Add(World.Add(new Canvas { Components = [group], Children = [CreateButton("Member")] }));
        game.Play(0.05f);

        var next = Load(strategy).GetNextNavigatable(default);

        // IndexOf gives the first of two equal priorities, index 1 for 3, 7, 7, only if the
        // strategy returned that very group. It gives -1 for null and for a group that is not in
        // the array. In the row with 0 and -5 neither is chosen, though 0 is the higher.
        Assert.Equal(expected, Array.IndexOf(groups, next));
    }

    [Theory]
    [InlineData("\"ClosestElementNavigationBehaviour\"")]
    [InlineData("\"OverlapNavigationBehaviour\"")]
    [InlineData("\"RaycastNavigationBehaviour\"")]
    [InlineData("\"ShelfVerticalBehaviour\"")]
    [InlineData("\"LocationButtonSelectionBehaviour\"")]
    [InlineData("\"CalendarGroupSelectionBehaviour\"")]
    [InlineData("""{ "kind": "TryNavigationBehaviour", "defaultBehavior": "SelectParent" }""")]
    [InlineData("""{ "kind": "PreviousIsSameOrLowerPrio", "navigationBehavior": "SelectParent" }""")]
    public void A_strategy_finds_nothing_if_no_element_asks(string strategy)
    {
        AddButton("Start", 0, 0);
        UseGamepad();

        // The default event data names no origin. "Start" has the focus, yet these strategies do
        // not fall back on it and return null.
        Assert.Null(Load(strategy).GetNextNavigatable(default));
    }

    [Fact]
    public void A_strategy_can_depend_on_which_elements_of_a_screen_can_take_the_focus()
    {
        AddButton("First", 0, 0);
        AddButton("Second", 300, 0);
        UseGamepad();
        var (first, second) = (Control("First").Navigatable, Control("Second").Navigatable);
        // The entries are tried in order and may be names or direct references. "Missing" names no
        // element and is skipped, so the first hit is the second entry.
        var pickFirst = new SelectFirstThatIsNavigatable { navigatables = ["Missing", new(first), "Second"] };
        var ask = new IsNavigatable { navigatable = "First", ifTrue = pickFirst };
        Assert.Equal((first, first), (pickFirst.GetNextNavigatable(default), ask.GetNextNavigatable(default)));

        first.IsNavigatable = false;
        // The list moves on to its next usable entry, while the condition has only a behaviour for
        // the true case and so yields null.
        Assert.Equal((second, null), (pickFirst.GetNextNavigatable(default), ask.GetNextNavigatable(default)));
    }

    [Fact]
    public void An_element_that_selects_itself_on_start_takes_the_focus_only_when_it_is_first_shown()
    {
        AddButton("Old", 0, 0);
        UseGamepad();
        var button = CreateButton("New", 300);
        // Set before the button joins the screen, because the wish to be selected is acted on when
        // it first starts.
        button.Navigatable.selectOnStart = true;
        screen.Add(button);
        game.Play(0.05f);
        Assert.Equal("New", Focus);

        // Hiding the button sends the focus back to "Old". The game runs between hiding and
        // showing so that both changes are noticed, and the second showing must not take the focus
        // again.
        button.Active = false;
        game.Play(0.05f);
        button.Active = true;
        game.Play(0.05f);
        Assert.Equal("Old", Focus);
    }

    [Fact]
    public void A_direction_repeats_from_the_press_on_while_the_hold_toggle_is_off()
    {
        for (int i = 0; i < 6; i++) AddButton($"{i}", i * 120, 0);
        UseGamepad();
        var repeatsAfterHold = CMSManager.Get<ScriptableToggle>("toggle_RepeatsAfterHold");
        // The toggle belongs to the loaded content and outlives this test. It is switched back on
        // before the assertion, so that a failure does not change how later tests repeat.
        repeatsAfterHold.SetState(false);

        gamepad.SetAxis(GamepadElement.LeftStickX, 1);
        // Holding for 0.6 seconds makes three steps, from "0" to "3". With the toggle on, the same
        // hold would still be waiting for its first repeat.
        game.Play(0.6f);
        gamepad.SetAxis(GamepadElement.LeftStickX, 0);
        game.Play(0.05f);
        repeatsAfterHold.SetState(true);

        Assert.Equal("3", Focus);
    }

    /// <summary>
    /// Wraps the strategy in a template, loads that as the only asset and takes the behaviour out
    /// again. The text is inserted as it stands, so a bare kind needs its own quotation marks and
    /// one with fields is a whole JSON object. Each call uses a new loader, so the name "a" cannot
    /// clash.
    /// </summary>
    static NavigationBehavior Load(string strategy)
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        string text = $$"""{ "kind": "NavigationBehaviourTemplate", "name": "a", "navigationBehavior": {{strategy}} }""";
        loader.Load([("a.json", text)]);
        return ((NavigationBehaviourTemplate)loader.Assets["a"]).navigationBehavior;
    }
}
