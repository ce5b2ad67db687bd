namespace Game;

/// <summary>
/// One modifier (boost) of one gameplay property, in percentage points. Its creator attaches it with
/// <see cref="BoostableProperty.AddBoost"/>. Until disposed, it follows changes to the attributes of its source.
/// </summary>
public sealed class BoostObject
{
    readonly IBoostSource source;
    readonly BoostableProperty target;
    float percentile;

    public BoostObject(float percentile, IBoostSource source, BoostableProperty target)
    {
        this.percentile = percentile;
        this.source = source;
        this.target = target;
        foreach (var attribute in WatchedAttributes) attribute.onBoostChanged += UpdateTarget;
    }

    /// <summary>Raised when the boost's effective percentage may have changed.</summary>
    public event Action? onBoostObjectChanged;

    public string GameplayEffectName => source.EffectTitle;

    IEnumerable<BoostableAttribute> WatchedAttributes => source.Attributes.Where(attribute => attribute != target);

    /// <summary>
    /// Sets the boost's base percentage, before attributes multiply it, and updates the boosted property.
    /// </summary>
    public void Set(float percentage)
    {
        percentile = percentage;
        UpdateTarget();
    }

    public void Add(float percentage) => Set(percentile + percentage);

    /// <summary>
    /// Returns the boost's effective percentage, after the attributes of its source have multiplied it.
    /// </summary>
    public float GetBoostPercentage() => CalculateBoostPercentage(percentile, target, source);

    /// <summary>
    /// Multiplies a boost percentage by the attributes of its source and rounds it to a whole number. Attributes can
    /// weaken a boost to zero, but cannot reverse its sign.
    /// </summary>
    public static float CalculateBoostPercentage(float percentage, BoostableProperty target, IBoostSource? source)
    {
        float multiplier = target.IgnoreAttributes || source is null
            ? 1
            : source.Attributes.Aggregate(1f, static (product, attribute) => product * attribute.GetValue());
        return MathF.Round(percentage * MathF.Max(0, multiplier));
    }

    /// <summary>Removes the boost from its property and stops following the attributes of its source.</summary>
    public void Dispose()
    {
        foreach (var attribute in WatchedAttributes) attribute.onBoostChanged -= UpdateTarget;
        target.RemoveBoost(this);
        percentile = 0;
    }

    void UpdateTarget() => onBoostObjectChanged?.Invoke();
}
