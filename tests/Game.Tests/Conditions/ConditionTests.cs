using Engine;
using Xunit;

namespace Game.Tests;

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

        protected override bool EvaluateNonNegated(Date date) => date.day == day ? true : date.day < 20 ? false : throw new InvalidOperationException("no such day");
    }

    readonly List<string> heard = [];

    Conditional Watch(string name, Condition condition, bool immediately = false)
    {
        var conditional = new Conditional { condition = condition, updateImmediately = immediately };
        conditional.Setup(state => heard.Add($"{name} {state}"));
        return conditional;
    }

    void Hears(string expected, Action action)
    {
        heard.Clear();
        action();
        Assert.Equal(expected, string.Join(", ", heard));
    }

    static void Frame() => Engine.Frame.Step(0.02f);

    [Fact]
    public void Conditions_combine()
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
        var condition = new EvaluationDayRange { min = min, max = max, comparison = comparison, condition = new OnDay(2) };
        Assert.Equal(holds, condition.Evaluate(new Date(0, 1, 0)));
        Assert.True(new EvaluationDayOffset { offset = -1, condition = new OnDay(27) }.Evaluate(new Date(0, 1, 0)));
    }

    [Fact]
    public void Whoever_watches_hears_once_at_the_start_and_then_of_real_changes()
    {
        var lamp = new Lamp();
        Conditional watched = null!;
        Hears("lamp False", () => watched = Watch("lamp", lamp));
        Hears("", () => watched.Setup(_ => heard.Add("second")));
        Hears("", () => { lamp.IsOn = true; lamp.IsOn = false; Frame(); });
        Hears("", () => lamp.IsOn = true);
        Hears("lamp True", Frame);
        watched.Dispose();
        Hears("", () => { lamp.IsOn = false; Frame(); });
        Assert.False(lamp.IsWatched);
        Assert.False(watched.Evaluate());
        Hears("now False, now True", () => { Watch("now", lamp, immediately: true); lamp.IsOn = true; });
    }

    [Fact]
    public void All_answers_are_settled_before_anybody_hears_of_them()
    {
        Lamp first = new(), second = new(), third = new();
        Conditional other = Watch("second", second), gone = Watch("third", third);
        var watched = new Conditional { condition = first };
        watched.Setup(state =>
        {
            heard.Add($"first {state} {other.Evaluate()}");
            if (state) gone.Dispose();
        });
        Hears("first True True, second True", () =>
        {
            foreach (var lamp in new[] { first, second, third }) lamp.IsOn = true;
            Frame();
        });
    }

    [Fact]
    public void A_failing_condition_is_named_and_stops_no_other()
    {
        var autumn = new ScriptableConditionContainer { name = "condition_Autumn", condition = new OnDay(2) };
        autumn.Setup();
        var lamp = new Lamp();
        Watch("lamp", lamp);
        Assert.Contains("OnDay of ScriptableConditionContainer condition_Autumn", CaptureLog(() => Assert.False(autumn.EvaluateNonNegated(new Date(25, 0, 0)))));
        Hears("lamp True", () => { lamp.IsOn = true; Frame(); });
    }

    [Fact]
    public void Without_a_run_nothing_holds_and_with_one_everybody_hears()
    {
        GameSave.Instance = null;
        Hears("always False", () => Watch("always", true));
        Hears("", Frame);
        Hears("always True", () =>
        {
            GameSave.Instance = new();
            _ = GameState.Instance;
            Frame();
        });
    }

    [Fact]
    public void A_condition_with_a_name_reaches_all_who_refer_to_it_at_once()
    {
        var lamp = new Lamp();
        var named = new ScriptableConditionContainer { name = "condition_Lamp", condition = lamp };
        Watch("reader", new ScriptableCondition { conditionContainer = named, Not = true }, immediately: true);
        Hears("", named.Setup);
        Hears("reader False", () => lamp.IsOn = true);
        Assert.True(named.isTrue);
    }

    [Theory]
    [InlineData("true", true)]
    [InlineData("[true, false]", false)]
    [InlineData("""{ "kind": "ConstantValue", "Not": true }""", true)]
    [InlineData("""{ "kind": "OrCondition", "_conditions": [false, { "kind": "AndCondition" }] }""", true)]
    public void Content_writes_conditions_briefly(string json, bool holds)
    {
        var loader = new ContentLoader(typeof(Condition).Assembly);
        loader.Load([("a.json", $$"""{ "kind": "ScriptableConditionContainer", "name": "a", "condition": {{json}} }""")]);
        Assert.Equal(holds, ((ScriptableConditionContainer)loader.Assets["a"]).condition.Evaluate());
    }
}
