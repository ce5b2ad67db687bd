using Engine;

namespace Framework;

/// <summary>
/// A dynamic number, defined in content files, that clamps a value between two bounds. The lower bound is tested first.
/// </summary>
public sealed class Clamp : DynamicFloat
{
    public DynamicFloat value = 0.5f, min = 0, max = 1;

    protected override IEnumerable<IUpdatable> Sources => [value, min, max];

    protected override float Calculate(Date date)
    {
        float unclamped = value.GetPercentage(date);
        float lower = min.GetPercentage(date);
        float upper = max.GetPercentage(date);
        return unclamped < lower ? lower : MathF.Min(unclamped, upper);
    }
}

/// <summary>
/// A dynamic number that adds, subtracts or multiplies a list of values from left to right. An empty list gives 0.
/// </summary>
public sealed class CombinedDynamicFloat : DynamicFloat
{
    public DynamicFloat[] dynamicFloats = [];
    public MathOperation operation = MathOperation.Multiply;

    protected override IEnumerable<IUpdatable> Sources => dynamicFloats;

    protected override float Calculate(Date date)
    {
        if (dynamicFloats.Length == 0) return 0;

        float result = dynamicFloats[0].GetPercentage(date);
        foreach (var other in dynamicFloats.AsSpan(1)) result = operation.Operate(result, other.GetPercentage(date));
        return result;
    }
}

/// <summary>A dynamic number that is the sum of a list of values.</summary>
public sealed class SumDynamicFloat : DynamicFloat
{
    public DynamicFloat[] dynamicFloats = [];

    protected override IEnumerable<IUpdatable> Sources => dynamicFloats;

    protected override float Calculate(Date date)
    {
        float sum = 0;
        foreach (var value in dynamicFloats) sum += value.GetPercentage(date);
        return sum;
    }
}

/// <summary>
/// A dynamic number, defined in content files, that is the maximum of a list of values. An empty list gives the lowest
/// float.
/// </summary>
public sealed class HighestDynamicFloat : DynamicFloat
{
    public DynamicFloat[] dynamicFloats = [];

    protected override IEnumerable<IUpdatable> Sources => dynamicFloats;

    protected override float Calculate(Date date)
    {
        float highest = float.MinValue;
        foreach (var value in dynamicFloats) highest = MathF.Max(highest, value.GetPercentage(date));
        return highest;
    }
}

/// <summary>
/// A dynamic integer, defined in content files, that rounds a computed number with a selectable rounding mode.
/// </summary>
public sealed class DynamicInFromFloat : DynamicInt
{
    public DynamicFloat floatSource = 1;
    public RoundingBehavior roundingBehavior = new RoundToInt();

    protected override IEnumerable<IUpdatable> Sources => [floatSource];

    protected override int CalculateInt(Date date) => roundingBehavior.Round(floatSource.GetPercentage(date));
}

/// <summary>
/// A dynamic number, defined in content files, that maps another number through a curve. It always reads that number
/// for today, even when evaluated for another date.
/// </summary>
public sealed class RemapFloat : DynamicFloat
{
    public Curve remaps = new([0, 0], [1, 1]);
    public bool clamp01;
    public DynamicFloat value = 1;

    protected override IEnumerable<IUpdatable> Sources => [value];

    protected override float Calculate(Date date)
    {
        float result = remaps.Evaluate(value.GetPercentage(Date.Today));
        return clamp01 ? Math.Clamp(result, 0, 1) : result;
    }
}

/// <summary>
/// A dynamic number that maps a value linearly from a reference range to an output range. Either range may be reversed.
/// </summary>
public sealed class DynamicFloatValueMap : DynamicFloat
{
    public DynamicFloat current = 0, referenceMin = 0, referenceMax = 1, outputMin = 0, outputMax = 1;
    public bool clamp = true;

    protected override IEnumerable<IUpdatable> Sources => [current, referenceMin, referenceMax, outputMin, outputMax];

    protected override float Calculate(Date date)
    {
        float start = referenceMin.GetPercentage(date);
        float range = referenceMax.GetPercentage(date) - start;
        float fraction = range.IsNearly(0) ? 0 : (current.GetPercentage(date) - start) / range;
        if (clamp) fraction = Math.Clamp(fraction, 0, 1);

        return Mathg.Lerp(outputMin.GetPercentage(date), outputMax.GetPercentage(date), fraction);
    }
}
