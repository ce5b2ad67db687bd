namespace Game;

/// <summary>What boosts properties: the effect of a thing, a visitor, a day.</summary>
public interface IBoostSource
{
    string EffectTitle { get; }
    IReadOnlyList<BoostableAttribute> Attributes { get; }
}

/// <summary>
/// One boost of one property, in percent. Whoever makes it attaches it with <see cref="BoostableProperty.AddBoost"/>; it
/// follows the attributes of its source until it is disposed.
/// </summary>
public sealed class BoostObject
{
    readonly IBoostSource source;
    readonly BoostableProperty target;
    float percentile;

    public BoostObject(float percentile, IBoostSource source, BoostableProperty target)
    {
        (this.percentile, this.source, this.target) = (percentile, source, target);
        foreach (var attribute in WatchedAttributes) attribute.onBoostChanged += UpdateTarget;
    }

    /// <summary>The percentage may have changed.</summary>
    public event Action? onBoostObjectChanged;

    public string GameplayEffectName => source.EffectTitle;

    IEnumerable<BoostableAttribute> WatchedAttributes => source.Attributes.Where(attribute => attribute != target);

    public void Set(float percentage)
    {
        percentile = percentage;
        UpdateTarget();
    }

    public void Add(float percentage) => Set(percentile + percentage);

    public float GetBoostPercentage() => CalculateBoostPercentage(percentile, target, source);

    /// <summary>A whole number. Attributes can weaken a boost down to nothing, but not turn it into its opposite.</summary>
    public static float CalculateBoostPercentage(float percentage, BoostableProperty target, IBoostSource? source)
    {
        float multiplier = target.IgnoreAttributes || source is null ? 1 : source.Attributes.Aggregate(1f, static (product, attribute) => product * attribute.GetValue());
        return MathF.Round(percentage * MathF.Max(0, multiplier));
    }

    public void Dispose()
    {
        foreach (var attribute in WatchedAttributes) attribute.onBoostChanged -= UpdateTarget;
        target.RemoveBoost(this);
        percentile = 0;
    }

    void UpdateTarget() => onBoostObjectChanged?.Invoke();
}
