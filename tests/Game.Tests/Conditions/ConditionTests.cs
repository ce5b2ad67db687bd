using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests combining, sharing and watching conditions.</summary>
public class ConditionTests : GameTest
{
    class Lamp : IUpdatable
    {
        Action? changed;

        public bool IsOn
        {
            get;
            set
            {
                field = value;
                changed?.Invoke();
            }
        }

        public bool IsWatched => changed is not null;

        public static implicit operator Condition(Lamp lamp) => new FuncCondition(() => lamp.IsOn, lamp);

        public void Setup(Action report) => changed += report;
        public void Dispose(Action report) => changed -= report;
    }

    class OnDay(int day) : Condition
    {
        protected override IEnumerable<IUpdatable> Sources => [];

        protected override bool EvaluateNonNegated(Date date)
        {
            if (date.day != day && date.day >= 20) throw new InvalidOperationException("no such day");
            return date.day == day;
        }
    }

    readonly List<string> heard = [];

    Conditional Watch(string name, Condition condition, bool immediately = false)
    {
        var conditional = new Conditional { condition = condition, updateImmediately = immediately };
        conditional.Setup(state => heard.Add($"{name} {state}"));
        return conditional;
    }

    void AssertHeard(string expected, params Action[] steps)
    {
        heard.Clear();
        foreach (var step in steps) step();
        Assert.Equal(expected, string.Join(", ", heard));
    }

    static void Frame() => Engine.Frame.Step(0.02f);

    [Fact]
    public void And_and_or_combine_their_children_and_hold_when_empty()
    {
        Condition yes = true, no = false, notNo = new ConstantValue { Not = true };
        Assert.True(new AndCondition().Evaluate());
        Assert.True(new OrCondition().Evaluate());
        Assert.False(new OrCondition { Not = true }.Evaluate());
        Assert.True(new AndCondition { _conditions = [yes, notNo] }.Evaluate());
        Assert.False(new AndCondition { _conditions = [yes, no] }.Evaluate());
        Assert.True(new OrCondition { _conditions = [no, notNo] }.Evaluate());
        Assert.False(new OrCondition { _conditions = [no, no] }.Evaluate());
    }

    [Theory]
    [InlineData(CollectionComparison.Any, 1, 3, true)]
    [InlineData(CollectionComparison.Any, 3, 4, false)]
    [InlineData(CollectionComparison.None, 3, 4, true)]
    [InlineData(CollectionComparison.None, 1, 3, false)]
    [InlineData(CollectionComparison.All, 2, 2, true)]
    [InlineData(CollectionComparison.All, 2, 3, false)]
    [InlineData(CollectionComparison.Any, 3, 1, false)]
    [InlineData(CollectionComparison.All, 3, 1, true)]
    public void A_condition_can_ask_about_several_days(CollectionComparison comparison, int min, int max, bool holds)
    {
        var condition = new EvaluationDayRange
        {
            min = min, max = max, comparison = comparison, condition = new OnDay(2),
        };
        Assert.Equal(holds, condition.Evaluate(new Date(0, 1, 0)));
        Assert.True(new EvaluationDayOffset { offset = -1, condition = new OnDay(27) }.Evaluate(new Date(0, 1, 0)));
    }

    [Fact]
    public void A_listener_is_called_at_setup_and_then_only_for_real_changes()
    {
        var lamp = new Lamp();
        Conditional watched = null!;
        AssertHeard("lamp False", () => watched = Watch("lamp", lamp));
        AssertHeard("", () => watched.Setup(_ => heard.Add("second")));
        AssertHeard("", () => lamp.IsOn = true, () => lamp.IsOn = false, Frame);
        AssertHeard("", () => lamp.IsOn = true);
        AssertHeard("lamp True", Frame);

        watched.Dispose();
        AssertHeard("", () => lamp.IsOn = false, Frame);
        Assert.False(lamp.IsWatched);
        Assert.False(watched.Evaluate());
        AssertHeard("now False, now True", () => Watch("now", lamp, immediately: true), () => lamp.IsOn = true);
    }

    [Fact]
    public void All_dirty_conditions_are_evaluated_before_any_listener_is_called()
    {
        Lamp first = new(), second = new(), third = new();
        Conditional other = Watch("second", second), gone = Watch("third", third);
        var watched = new Conditional { condition = first };
        watched.Setup(state =>
        {
            heard.Add($"first {state} {other.Evaluate()}");
            if (state) gone.Dispose();
        });
        AssertHeard("first True True, second True", () =>
        {
            foreach (var lamp in new[] { first, second, third }) lamp.IsOn = true;
            Frame();
        });
    }

    [Theory]
    [InlineData(true, "first True, second True")]
    [InlineData(false, "first True")]
    public void A_refresh_by_a_listener_neither_drops_nor_repeats_pending_notifications(bool staysOn, string expected)
    {
        Lamp first = new(), second = new();
        var watched = Watch("first", first);
        Watch("second", second);
        watched.onValueChanged += _ =>
        {
            second.IsOn = staysOn;
            DirtyTrackedValue.RefreshAll();         // as a scene change does
        };
        AssertHeard(expected, () => first.IsOn = true, () => second.IsOn = true, Frame);
    }

    [Fact]
    public void A_condition_that_throws_is_logged_with_its_asset_and_stops_no_other()
    {
        var autumn = new ScriptableConditionContainer { name = "condition_Autumn", condition = new OnDay(2) };
        autumn.Setup();
        var lamp = new Lamp();
        Watch("lamp", lamp);

        string log = CaptureLog(() => Assert.False(autumn.EvaluateNonNegated(new Date(25, 0, 0))));
        Assert.Contains("OnDay of ScriptableConditionContainer condition_Autumn", log);
        AssertHeard("lamp True", () => lamp.IsOn = true, Frame);
    }

    [Fact]
    public void A_conditional_is_false_without_a_run_and_notifies_once_one_is_loaded()
    {
        GameSave.Instance = null;
        AssertHeard("always False", () => Watch("always", true));
        AssertHeard("", Frame);
        AssertHeard("always True", () =>
        {
            GameSave.Instance = new();
            _ = GameState.Instance;
            Frame();
        });
    }

    [Fact]
    public void A_change_of_a_shared_condition_reaches_its_readers_at_once()
    {
        var lamp = new Lamp();
        var named = new ScriptableConditionContainer { name = "condition_Lamp", condition = lamp };
        Watch("reader", new ScriptableCondition { conditionContainer = named, Not = true }, immediately: true);
        AssertHeard("", named.Setup);
        AssertHeard("reader False", () => lamp.IsOn = true);
        Assert.True(named.isTrue);
    }

    [Theory]
    [InlineData("true", true)]
    [InlineData("[true, false]", false)]
    [InlineData("""{ "kind": "ConstantValue", "Not": true }""", true)]
    [InlineData("""{ "kind": "OrCondition", "_conditions": [false, { "kind": "AndCondition" }] }""", true)]
    public void Booleans_and_lists_load_as_conditions(string json, bool holds)
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([("a.json", $$"""
            { "kind": "ScriptableConditionContainer", "name": "a", "condition": {{json}} }
            """)]);
        Assert.Equal(holds, ((ScriptableConditionContainer)loader.Assets["a"]).condition.Evaluate());
    }

    [Fact]
    public void A_condition_can_be_searched_for_the_kinds_that_it_combines()
    {
        var winter = new SeasonCondition { season = Date.SeasonEnum.Winter };
        var spring = new SeasonCondition { season = Date.SeasonEnum.Spring };
        var tomorrow = new EvaluationDayOffset { condition = new SeasonCondition() };
        Condition all = new Condition[] { true, new OrCondition { _conditions = [winter, tomorrow] }, spring };

        Assert.Equal([winter, spring], all.FindAll<SeasonCondition>());
        Assert.Same(winter, all.Find<SeasonCondition>());
        Assert.Equal(2, all.FindAll<CombinedCondition>().Count());
        Assert.False(all.TryFind<DateCondition>(out _));
    }

    [Fact]
    public void A_listener_can_hear_every_evaluation_and_not_only_changes()
    {
        var lamp = new Lamp();
        var watched = new Conditional { condition = lamp };
        watched.onEvaluated += state => heard.Add($"asked {state}");
        AssertHeard("asked False, changed False", () => watched.Setup(state => heard.Add($"changed {state}")));
        AssertHeard("asked False", () => lamp.IsOn = false, Frame);
        AssertHeard("asked True, changed True", () => lamp.IsOn = true, Frame);
    }
}
