namespace Framework;

/// <summary>A dynamic integer that is the value of a number variable of the run.</summary>
public sealed class GameStateInt : DynamicInt
{
    public required NumberVariable key;

    /// <summary>The number that is used while the game-state variable has never been set.</summary>
    public int fallbackValue;

    protected override IEnumerable<IUpdatable> Sources => [key];

    protected override int CalculateInt(Date date) => GameState.GetInt(key.Key, fallbackValue);
}
