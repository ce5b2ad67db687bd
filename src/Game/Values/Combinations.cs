using Engine;

namespace Game;

public sealed class ConstantDynamicFloat : DynamicFloat
{
    public float value = 0.5f;

    public override float GetPercentage(Date date) => value;
}

public sealed class ConstantDynamicInt : DynamicInt
{
    public int value;

    public override int GetInt(Date date) => value;
}

/// <summary>As a weight it leaves no choice.</summary>
public sealed class ForcedPickFloat : DynamicFloat
{
    public override float GetPercentage(Date date) => CMSManager.MANDATORY_PICK_WEIGHT_THRESHOLD;
}

/// <summary>Keeps a value between two others. The lower one is asked first.</summary>
public sealed class Clamp : DynamicFloat
{
    public DynamicFloat value = 0.5f, min = 0, max = 1;

    protected override IEnumerable<IUpdatable> Sources => [value, min, max];

    public override float GetPercentage(Date date)
    {
        float it = value.GetPercentage(date), least = min.GetPercentage(date), most = max.GetPercentage(date);
        return it < least ? least : MathF.Min(it, most);
    }
}

/// <summary>The first value, with all others added, taken away or multiplied one after the other.</summary>
public sealed class CombinedDynamicFloat : DynamicFloat
{
    public DynamicFloat[] dynamicFloats = [];
    public MathOperation operation = MathOperation.Multiply;

    protected override IEnumerable<IUpdatable> Sources => dynamicFloats;

    public override float GetPercentage(Date date)
    {
        if (dynamicFloats.Length == 0) return 0;
        float result = dynamicFloats[0].GetPercentage(date);
        foreach (var other in dynamicFloats.AsSpan(1)) result = operation.Operate(result, other.GetPercentage(date));
        return result;
    }
}

public sealed class SumDynamicFloat : DynamicFloat
{
    public DynamicFloat[] dynamicFloats = [];

    protected override IEnumerable<IUpdatable> Sources => dynamicFloats;

    public override float GetPercentage(Date date)
    {
        float sum = 0;
        foreach (var value in dynamicFloats) sum += value.GetPercentage(date);
        return sum;
    }
}

public sealed class HighestDynamicFloat : DynamicFloat
{
    public DynamicFloat[] dynamicFloats = [];

    protected override IEnumerable<IUpdatable> Sources => dynamicFloats;

    public override float GetPercentage(Date date)
    {
        float highest = float.MinValue;
        foreach (var value in dynamicFloats) highest = MathF.Max(highest, value.GetPercentage(date));
        return highest;
    }
}

/// <summary>Goes by how things stand today, whichever day is asked about.</summary>
public sealed class ConditionalFloat : DynamicFloat
{
    public required Condition condition;
    public float ifValue = 1, elseValue = 1;

    protected override IEnumerable<IUpdatable> Sources => [condition];
    public override float GetPercentage(Date date) => condition.Evaluate() ? ifValue : elseValue;
}

public sealed class ConditionalDynamicFloat : DynamicFloat
{
    public required Condition condition;
    public DynamicFloat ifValue = 1, elseValue = 1;

    protected override IEnumerable<IUpdatable> Sources => [condition, ifValue, elseValue];
    public override float GetPercentage(Date date) => (condition.Evaluate(date) ? ifValue : elseValue).GetPercentage(date);
}

/// <summary>How many of these conditions hold today, whichever day is asked about.</summary>
public sealed class Count : DynamicInt
{
    public Condition[] conditions = [];

    protected override IEnumerable<IUpdatable> Sources => conditions;

    public override int GetInt(Date date)
    {
        int count = 0;
        foreach (var condition in conditions)
            if (condition.Evaluate()) count++;
        return count;
    }
}

/// <summary>Makes a value whole.</summary>
public sealed class DynamicInFromFloat : DynamicInt
{
    public DynamicFloat floatSource = 1;
    public RoundingBehavior roundingBehavior = new RoundToInt();

    protected override IEnumerable<IUpdatable> Sources => [floatSource];
    public override int GetInt(Date date) => roundingBehavior.Round(floatSource.GetPercentage(date));
}

/// <summary>Reads today's value off a curve, whichever day is asked about.</summary>
public sealed class RemapFloat : DynamicFloat
{
    public Curve remaps = new([0, 0], [1, 1]);
    public bool clamp01;
    public DynamicFloat value = 1;

    protected override IEnumerable<IUpdatable> Sources => [value];

    public override float GetPercentage(Date date)
    {
        float result = remaps.Evaluate(value.GetPercentage(Date.Today));
        return clamp01 ? Math.Clamp(result, 0, 1) : result;
    }
}

/// <summary>Moves a value from one scale to another, which may run the other way: what is halfway there is halfway here.</summary>
public sealed class DynamicFloatValueMap : DynamicFloat
{
    public DynamicFloat current = 0, referenceMin = 0, referenceMax = 1, outputMin = 0, outputMax = 1;
    public bool clamp = true;

    protected override IEnumerable<IUpdatable> Sources => [current, referenceMin, referenceMax, outputMin, outputMax];

    public override float GetPercentage(Date date)
    {
        float from = referenceMin.GetPercentage(date), range = referenceMax.GetPercentage(date) - from;
        float share = range.IsNearly(0) ? 0 : (current.GetPercentage(date) - from) / range;
        return Mathg.Lerp(outputMin.GetPercentage(date), outputMax.GetPercentage(date), clamp ? Math.Clamp(share, 0, 1) : share);
    }
}

/// <summary>Drawn by lot. With the seed of the day it stays the same all day, in every playing of a run.</summary>
public sealed class RandomRange : DynamicFloat
{
    public DynamicFloat minInclusive = 0, maxInclusive = 1;
    public SeedProvider seedSource = SeedProvider.Random;
    public int seedOffset;

    protected override IEnumerable<IUpdatable> Sources => [minInclusive, maxInclusive, Date.Today];

    public override float GetPercentage(Date date) => SeedProviderUtility.GetRandom(
        unchecked(seedSource.GetSeed(date) + seedOffset), minInclusive.GetPercentage(date), maxInclusive.GetPercentage(date));
}
