namespace Framework;

/// <summary>
/// One bonus or penalty (boost) on a property, in percentage points. Its creator attaches it with
/// <see cref="BoostableProperty.AddBoost"/>. Until disposed, it follows changes to the traits of whatever grants it,
/// such as an item, because these multiply it.
/// </summary>
public sealed class BoostObject
{
    readonly BoostableProperty target;
    float percentile;

    public BoostObject(float percentile, IBoostSource source, BoostableProperty target)
    {
        this.percentile = percentile;
        Source = source;
        this.target = target;
        foreach (var attribute in WatchedAttributes) attribute.onBoostChanged += UpdateTarget;
    }

    /// <summary>Raised when the effective percentage of this bonus to a property may have changed.</summary>
    public event Action? onBoostObjectChanged;

    /// <summary>What grants this bonus, such as the effect of an item.</summary>
    public IBoostSource Source { get; }

    public string GameplayEffectName => Source.EffectTitle;

    IEnumerable<BoostableAttribute> WatchedAttributes => Source.Attributes.Where(attribute => attribute != target);

    /// <summary>
    /// Sets the base percentage of this bonus to a property, before any traits multiply it, and updates the property.
    /// </summary>
    public void Set(float percentage)
    {
        percentile = percentage;
        UpdateTarget();
    }

    public void Add(float percentage) => Set(percentile + percentage);

    /// <summary>
    /// Returns the effective percentage of this bonus to a property, after the traits of whatever grants it, such
    /// as an item, have multiplied it.
    /// </summary>
    public float GetBoostPercentage() => CalculateBoostPercentage(percentile, target, Source);

    /// <summary>
    /// Multiplies a percentage bonus to a property by the traits of whatever grants it, such as an item, and
    /// rounds it to a whole number. Traits can weaken a bonus to zero, but cannot reverse its sign.
    /// </summary>
    public static float CalculateBoostPercentage(float percentage, BoostableProperty target, IBoostSource? source)
    {
        float multiplier = target.IgnoreAttributes || source is null
            ? 1
            : source.Attributes.Aggregate(1f, static (product, attribute) => product * attribute.GetValue());
        return MathF.Round(percentage * MathF.Max(0, multiplier));
    }

    /// <summary>
    /// Removes this bonus from its property and unsubscribes from the traits that multiply it.
    /// </summary>
    public void Dispose()
    {
        foreach (var attribute in WatchedAttributes) attribute.onBoostChanged -= UpdateTarget;
        target.RemoveBoost(this);
        percentile = 0;
    }

    void UpdateTarget() => onBoostObjectChanged?.Invoke();
}
