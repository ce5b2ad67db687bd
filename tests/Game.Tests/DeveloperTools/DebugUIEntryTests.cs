/*
 * Checks how debug menu entries take their place from a registration, how number, switch and list
 * entries settle and report their value, and how registrations become tabs. xUnit makes a new
 * instance of the class for each test case, so `log` starts empty and holds what the callbacks of
 * that case wrote, in the order of their calls. Most tests build an entry by hand and call it
 * directly. The last one follows the path from `DebugUIInitializer.Init` to
 * `DebugUITabModel.Group`.
 */
using Xunit;

namespace Game.Tests;

public class DebugUIEntryTests : GameTest
{
    readonly List<string> log = [];

    /// <summary>
    /// An order of -1 counts as not set: the first case takes 5 from the registration, the second
    /// keeps its own 3. Path and order are decided separately, so the second case still takes the
    /// path Tab. The tab order comes from the registration in all three cases.
    /// </summary>
    [Theory]
    [InlineData("", -1, 5, "Tab", 5)]
    [InlineData("", 3, 5, "Tab", 3)]
    [InlineData("Own", -1, -2, "Own", -2)]
    public void An_entry_takes_its_place_from_the_registration_unless_it_has_one_of_its_own(
        string ownPath, int ownOrder, int order, string expectedPath, int expectedOrder)
    {
        var entry = new DebugUIButton { Path = ownPath, Order = ownOrder };
        List<DebugUIEntry> entries = [];
        DebugUIInitializer.AddEntry(entry, new("Tab", order) { TabOrder = -12 }, entries);
        Assert.Equal([entry], entries);
        Assert.Equal((expectedPath, expectedOrder, -12), (entry.Path, entry.Order, entry.TabOrder));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(250, 100)]
    [InlineData(37.5f, 37.5f)]
    public void A_number_stays_within_its_limits(float value, float expected)
    {
        // The limits take effect by the time OnValueChanged returns: 0 rises to 1, 250 falls to
        // 100, and 37.5 stays as it is, without rounding.
        var entry = new DebugUIEntryFloat { min = 1, max = 100, Value = value };
        entry.OnValueChanged();
        Assert.Equal(expected, entry.Value);
    }

    [Fact]
    public void A_switch_applies_at_once_and_a_number_only_if_it_shall()
    {
        new DebugUIEntryToggle { Value = true, OnApplyWithValue = value => log.Add($"{value}") }.OnValueChanged();
        // This number has no autoApply, so its OnApply must not run and "number" is missing from
        // the expected log. The switch above applies without that flag.
        new DebugUIEntryFloat { OnApply = _ => log.Add("number") }.OnValueChanged();
        var number = new DebugUIEntryFloat
        {
            autoApply = true, OnApply = _ => log.Add("first"), OnApplyWithValue = _ => log.Add("then"),
        };
        number.OnValueChangedAction += () => log.Add("announced");
        number.OnValueChanged();
        Assert.Equal(["True", "first", "then", "announced"], log);
    }

    /// <summary>
    /// An index past the end wraps by its remainder, 7 % 3 = 1. A negative one is not a
    /// mathematical modulo, which would turn -5 into 1: it lands on the last index, 2.
    /// </summary>
    [Theory]
    [InlineData(7, 1)]
    [InlineData(-5, 2)]
    [InlineData(2, 2)]
    public void The_index_of_a_list_wraps_around(int index, int expected)
    {
        var entry = CreateList();
        entry.SetCurrent(index);
        char item = "abc"[expected];
        Assert.Equal((expected, item, $"item {item}"), (entry.CurrentIndex, entry.Value, entry.CurrentName));
    }

    [Fact]
    public void A_list_steps_around_both_ends()
    {
        var entry = CreateList();
        entry.Previous();
        Assert.Equal(2, entry.CurrentIndex);
        entry.Next();
        Assert.Equal(0, entry.CurrentIndex);
        entry.SetCurrent(1);
        entry.Reset();
        Assert.Equal(0, entry.CurrentIndex);
    }

    [Fact]
    public void An_empty_list_applies_nothing()
    {
        // Neither the step nor the apply may throw or call back when there is no item to choose.
        var entry = new DebugUICollection<string> { OnApplyWithValue = log.Add };
        entry.Next();
        entry.Apply();
        Assert.Empty(log);
    }

    [Fact]
    public void An_entry_is_disposed_once()
    {
        var entry = new DebugUIButton { OnDispose = () => log.Add("disposed") };
        entry.Dispose();
        entry.Dispose();
        Assert.Single(log);
    }

    [Fact]
    public async Task Registrations_are_asked_one_after_the_other_for_one_entry_or_several()
    {
        // Holds the first registration open. Init must not ask the second one before this task
        // ends, which the empty log proves.
        var answer = new TaskCompletionSource<DebugUIEntry>();
        var pending = DebugUIInitializer.Init(
        [
            new(new("A", 1), () => answer.Task),
            new(new("B", 2), () => Task.FromResult<IReadOnlyList<DebugUIEntry>>([Create("two"), Create("three")])),
            new(new("A", 0), () => Create("four")),
        ]);
        Assert.Empty(log);

        answer.SetResult(new DebugUIButton { Label = "one" });
        var entries = await pending;
        Assert.Equal(["one", "two", "three", "four"], entries.Select(static entry => entry.Label));

        // Tabs of the same order stand by name, and entries by their order.
        var shown = DebugUITabModel.Group(entries).SelectMany(static tab => tab.entries);
        // Tab A shows four (order 0) before one (order 1), though four was registered last. Two
        // and three share order 2 and keep the order in which they were returned.
        Assert.Equal(["four", "one", "two", "three"], shown.Select(static entry => entry.Label));

        // Logs when an entry is made, so that a registration asked too early shows up.
        DebugUIButton Create(string label)
        {
            log.Add(label);
            return new() { Label = label };
        }
    }

    static DebugUICollection<char> CreateList()
    {
        var entry = new DebugUICollection<char>();
        entry.SetList(['a', 'b', 'c'], static item => $"item {item}");
        return entry;
    }
}
