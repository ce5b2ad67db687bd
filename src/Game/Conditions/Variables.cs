/*
 * Compares variables held by GameState, which are looked up by name at each evaluation. The date
 * is ignored, so a question about another day gets today's value. Sources is built anew for set-up
 * and for disposal, so a name must not change in between.
 */
namespace Game;

// Variables of the run, as dialogues and effects set them.

/// <summary>Is this flag set?</summary>
public sealed class OccuredCondition : Condition
{
    public required string conditionName;

    protected override IEnumerable<IUpdatable> Sources => [GameState.ObserveVariable(conditionName)];
    protected override bool EvaluateNonNegated(Date date) => GameState.GetBool(conditionName);
}

public sealed class IntCompareCondition : Condition
{
    public required string variableName;
    public CompareType compareType;
    public int compareValue, defaultValue = -1;         // the second one is for a variable that has never been set

    /// <summary>
    /// With compareValue 0, a variable never set enters the comparison as -1 against 0, and so
    /// differs from one set to 0.
    /// </summary>
    protected override IEnumerable<IUpdatable> Sources => [GameState.ObserveVariable(variableName)];
    protected override bool EvaluateNonNegated(Date date) => Comparisons.Compare(GameState.GetInt(variableName, defaultValue), compareValue, compareType);
}

public sealed class VariableCompareCondition : Condition
{
    public required string variableName1, variableName2;
    public CompareType compareType;

    /// <summary>
    /// Both names are needed here: FormulaFields checks only fields that hold change sources, not
    /// strings.
    /// </summary>
    protected override IEnumerable<IUpdatable> Sources => [GameState.ObserveVariable(variableName1), GameState.ObserveVariable(variableName2)];
    protected override bool EvaluateNonNegated(Date date) =>
        Comparisons.Compare(GameState.GetInt(variableName1, otherwise: -1), GameState.GetInt(variableName2, otherwise: -1), compareType);
}

public sealed class StringCompareCondition : Condition
{
    public required string variableName;
    public string compareValue = "";

    protected override IEnumerable<IUpdatable> Sources => [GameState.ObserveVariable(variableName)];
    /// <summary>
    /// The match is exact, including case: "Yes" is not "yes".
    /// </summary>
    protected override bool EvaluateNonNegated(Date date) => GameState.GetString(variableName) == compareValue;
}
