namespace Game;

/// <summary>A condition that holds while a flag variable of the run is set, which means a value above 0.</summary>
public sealed class OccuredCondition : Condition
{
    public required NumberVariable conditionName;

    protected override IEnumerable<IUpdatable> Sources => [conditionName];

    protected override bool EvaluateNonNegated(Date date) => GameState.GetBool(conditionName.Key);
}

/// <summary>A condition that compares a number variable of the run with a fixed number.</summary>
public sealed class IntCompareCondition : Condition
{
    public required NumberVariable variableName;
    public CompareType compareType;
    public int compareValue;

    /// <summary>The value that the condition assumes for a game-state variable that has never been set.</summary>
    public int defaultValue = -1;

    protected override IEnumerable<IUpdatable> Sources => [variableName];

    protected override bool EvaluateNonNegated(Date date) =>
        Comparisons.Compare(GameState.GetInt(variableName.Key, defaultValue), compareValue, compareType);
}

/// <summary>
/// A condition that compares two number variables of the run. A variable that was never set counts as -1.
/// </summary>
public sealed class VariableCompareCondition : Condition
{
    const int Unset = -1;

    public required NumberVariable variableName1, variableName2;
    public CompareType compareType;

    protected override IEnumerable<IUpdatable> Sources => [variableName1, variableName2];

    protected override bool EvaluateNonNegated(Date date)
    {
        int first = GameState.GetInt(variableName1.Key, Unset);
        int second = GameState.GetInt(variableName2.Key, Unset);
        return Comparisons.Compare(first, second, compareType);
    }
}

/// <summary>A condition that holds while a text variable of the run equals a fixed text, case-sensitively.</summary>
public sealed class StringCompareCondition : Condition
{
    public required TextVariable variableName;
    public string compareValue = "";

    protected override IEnumerable<IUpdatable> Sources => [variableName];

    protected override bool EvaluateNonNegated(Date date) => GameState.GetString(variableName.Key) == compareValue;
}
