namespace Framework;

/// <summary>Base class of the conditions that ask about one variable of the run, and report its changes.</summary>
public abstract class GameStateCondition : Condition
{
    protected sealed override IEnumerable<IUpdatable> Sources => [GetConditionName()];

    /// <summary>Returns the variable that the condition asks about.</summary>
    protected abstract VariableReference GetConditionName();
}

/// <summary>A condition that holds while a flag variable of the run is set, which means a value above 0.</summary>
public sealed class OccuredCondition : GameStateCondition
{
    public required NumberVariable conditionName;

    protected override VariableReference GetConditionName() => conditionName;

    protected override bool EvaluateNonNegated(Date date) => GameState.GetBool(conditionName.Key);
}

/// <summary>
/// A condition that holds if a flag variable of the run is set. It reports no changes, so a watcher keeps its result
/// until something else makes it evaluate again.
/// </summary>
public sealed class DialogueVariableCondition : GameStateCondition
{
    public required NumberVariable variableName;

    private protected override bool ReportsChanges => false;

    protected override VariableReference GetConditionName() => variableName;

    protected override bool EvaluateNonNegated(Date date) => GameState.GetBool(variableName.Key);
}

/// <summary>A condition that compares a number variable of the run with a fixed number.</summary>
public sealed class IntCompareCondition : GameStateCondition
{
    public required NumberVariable variableName;
    public CompareType compareType;
    public int compareValue;

    /// <summary>The value that the condition assumes for a game-state variable that has never been set.</summary>
    public int defaultValue = -1;

    protected override VariableReference GetConditionName() => variableName;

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
public sealed class StringCompareCondition : GameStateCondition
{
    public required TextVariable variableName;
    public string compareValue = "";

    protected override VariableReference GetConditionName() => variableName;

    protected override bool EvaluateNonNegated(Date date) => GameState.GetString(variableName.Key) == compareValue;
}
