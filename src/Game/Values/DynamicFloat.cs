using Engine;

namespace Game;

/// <summary>
/// A number that follows the game, as content writes it: <c>0.6</c>, or <c>{ "kind": "SeasonalFloat", "seasons": [1, 1.2, 1, 0.7] }</c>.
/// Despite the old name of its answer it may be anything: a chance from 0 to 1, a price, a count.
/// </summary>
public abstract class DynamicFloat : Formula
{
    /// <summary>Today's, or 0 while no run is loaded.</summary>
    public float currentValue => GameState.IsSetup ? GetPercentage(Date.Today) : 0;

    public static implicit operator DynamicFloat(float value) => new ConstantDynamicFloat { value = value };

    public abstract float GetPercentage(Date date);

    /// <summary>The listener hears today's value at once, and then whenever it is another.</summary>
    public SetupUpdatable<float> Setup(Action<float>? listener) => new(this, () => GetPercentage(Date.Today), FloatExtensions.IsNearly, listener);
}

/// <summary>One that is always a whole number.</summary>
public abstract class DynamicInt : DynamicFloat
{
    public new int currentValue => GameState.IsSetup ? GetInt(Date.Today) : 0;

    public static implicit operator DynamicInt(int value) => new ConstantDynamicInt { value = value };

    public abstract int GetInt(Date date);

    public sealed override float GetPercentage(Date date) => GetInt(date);

    public SetupUpdatable<int> Setup(Action<int>? listener) => new(this, () => GetInt(Date.Today), static (a, b) => a == b, listener);
}
