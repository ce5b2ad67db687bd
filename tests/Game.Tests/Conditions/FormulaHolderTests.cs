using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests which changes reach the holder of a condition, and which deliberately do not.</summary>
public class FormulaHolderTests : GameTest
{
    readonly ContentLoader loader = new(GameDefinition.Current.Assemblies);
    readonly List<bool> heard = [];

    sealed class ForgetfulCondition : Condition
    {
        public Condition listed = true, forgotten = true;

        protected override IEnumerable<IUpdatable> Sources => [listed];

        protected override bool EvaluateNonNegated(Date date) => listed.Evaluate(date) && forgotten.Evaluate(date);
    }

    sealed class ListCondition : Condition
    {
        public List<Condition> conditions = [];

        protected override IEnumerable<IUpdatable> Sources => conditions;

        protected override bool EvaluateNonNegated(Date date) => conditions.All(one => one.Evaluate(date));
    }

    public FormulaHolderTests() => loader.Load([("a.json", """
        [ { "kind": "GameVariable", "name": "Pears" }, { "kind": "ScriptableEvent", "name": "bell" },
          { "kind": "ScriptableEvent", "name": "horn" } ]
        """)]);

    [Theory]
    [InlineData("""{ "kind": "OccuredCondition", "conditionName": "Pears", "update": false }""")]
    [InlineData("""
        { "kind": "AndCondition", "update": false,
          "_conditions": [{ "kind": "OccuredCondition", "conditionName": "Pears" }] }
        """)]
    public void A_condition_without_update_is_decided_once_at_each_setup(string json)
    {
        var holder = Watch(json);
        GameState.SetInt("Pears", 3);
        Frame.Step(0.02f);
        Assert.Equal([false], heard);

        holder.Dispose();
        holder.Setup(heard.Add);
        Assert.Equal([false, true], heard);
    }

    [Fact]
    public void A_condition_without_update_is_evaluated_again_when_its_neighbour_reports()
    {
        Watch("""
            [ { "kind": "OccuredCondition", "conditionName": "Pears", "update": false },
              { "kind": "ScriptableEventConditionTrigger", "scriptableEvent": "bell" } ]
            """);
        GameState.SetInt("Pears", 3);
        ((ScriptableEvent)loader.Assets["bell"]).Invoke();
        Frame.Step(0.02f);

        Assert.Equal([false, true], heard);
    }

    [Fact]
    public void A_kind_that_leaves_a_field_out_of_its_sources_fails_at_setup()
    {
        var holder = new Conditional { condition = new ForgetfulCondition() };

        var error = Assert.Throws<InvalidOperationException>(() => holder.Setup());
        Assert.Equal("ForgetfulCondition.forgotten is missing from its Sources", error.Message);
    }

    [Fact]
    public void A_kind_that_keeps_its_children_in_a_list_can_have_two_holders()
    {
        var lamp = new ScriptableToggle();
        Condition shared = new ListCondition { conditions = [lamp] };
        Conditional first = shared, second = shared;
        first.Setup();
        second.Setup(heard.Add);
        first.Dispose();

        lamp.SetState(true);
        Frame.Step(0.02f);
        Assert.Equal([false, true], heard);
    }

    [Theory]
    [InlineData("""{ "kind": "SeasonCondition", "season": "Summer" }""")]
    [InlineData("""{ "kind": "RandomCondition", "probability": 1 }""")]
    [InlineData("""{ "kind": "EvaluationDayOffset", "updateWhenDayChanges": false }""")]
    public void A_new_day_does_not_latch_a_condition_that_was_true_all_along(string inner)
    {
        Watch($$"""{ "kind": "ConditionTrueSinceSetup", "condition": {{inner}} }""");
        Date.Today.AdvanceByOne();
        Frame.Step(0.02f);

        Assert.Equal([false], heard);
    }

    [Fact]
    public void A_comparison_of_values_that_holds_at_setup_latches_at_once()
    {
        Watch("""{ "kind": "ConditionTrueSinceSetup", "condition": { "kind": "DynamicFloatCondition", "a": 2 } }""");

        Assert.Equal([true], heard);
    }

    [Fact]
    public void A_holder_that_was_set_up_before_the_run_follows_the_run_once_it_is_loaded()
    {
        GameSave.Instance = null;
        Watch("""
            { "kind": "ObjectOccuredCondition",
              "occurenceReference": { "_asset": "bell", "occurrenceAction": "Occured" } }
            """);

        GameSave.Instance = new();
        _ = GameState.Instance;
        Frame.Step(0.02f);
        loader.Assets["bell"].SetOccured("Occured");
        Frame.Step(0.02f);

        Assert.Equal([false, true], heard);
    }

    [Fact]
    public void Without_a_run_a_kind_that_reads_it_is_false_or_zero_and_the_others_still_answer()
    {
        GameSave.Instance = null;
        var hasFewPears = new IntCompareCondition { variableName = "Pears", compareType = CompareType.Smaller };

        Assert.False(hasFewPears.Evaluate());
        Assert.True(new OrCondition { _conditions = [hasFewPears, true] }.Evaluate());
        Assert.Equal(0, new GameStateInt { key = "Pears", fallbackValue = 5 }.GetInt(Date.Today));
        Assert.Equal(2, new ConditionalFloat { condition = hasFewPears, elseValue = 2 }.GetPercentage(Date.Today));
    }

    [Fact]
    public void References_by_type_share_one_record_that_is_apart_from_those_of_the_assets()
    {
        Watch("""
            { "kind": "ObjectOccuredCondition",
              "occurenceReference": { "_asset": "bell", "occurrenceAction": "Occured", "isType": true } }
            """);
        var horn = loader.Assets["horn"];

        horn.SetOccured("Occured");
        Frame.Step(0.02f);
        Assert.Equal([false], heard);

        horn.GetType().SetOccured("Occured");
        Frame.Step(0.02f);
        horn.GetType().ResetOccured("Occured");
        Frame.Step(0.02f);
        new OccurrenceReference { _asset = horn, occurrenceAction = "Occured", isType = true }.SetOccurred();
        Frame.Step(0.02f);
        Assert.Equal([false, true, false, true], heard);
    }

    [Theory]
    [InlineData("New")]
    [InlineData("NotNew")]
    public void The_new_mark_of_any_asset_can_be_asked_about(string action)
    {
        Watch($$"""
            { "kind": "ObjectOccuredCondition",
              "occurenceReference": { "_asset": "bell", "occurrenceAction": "{{action}}" } }
            """);
        loader.Assets["bell"].SetOccured(action);
        Frame.Step(0.02f);

        Assert.Equal([false, true], heard);
    }

    Conditional Watch(string json)
    {
        loader.Load([("b.json", $$"""
            { "kind": "ScriptableConditionContainer", "name": "b", "condition": {{json}} }
            """)]);
        var holder = new Conditional { condition = ((ScriptableConditionContainer)loader.Assets["b"]).condition };
        holder.Setup(heard.Add);
        return holder;
    }
}
