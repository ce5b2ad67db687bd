namespace Game;

/// <summary>Dynamic integer that is the value of a number variable of the run.</summary>
public sealed class GameStateInt : DynamicInt
{
    public required NumberVariable key;

    /// <summary>The value while the variable has never been set.</summary>
    public int fallbackValue;

    protected override IEnumerable<IUpdatable> Sources => [key];

    protected override int CalculateInt(Date date) => GameState.GetInt(key.Key, fallbackValue);
}
