using Engine;

namespace Game;

/// <summary>
/// An asset that is a gameplay stat which effects raise or lower, such as the sale chance of a genre or the cost of
/// travel. Its value is computed from a base and the sum of the boosts currently attached. Nothing of it is saved.
/// </summary>
public partial class BoostableProperty : Asset, IContentAtomQuery, ITooltip, IUpdatable
{
    /// <summary>The content index key under which the properties of the statistics page are found.</summary>
    public const byte PROPERTY_IN_STATS_PAGE = 1;

    public const string OC_Boosted = "Has Been Boosted";
    public const string OC_While_Boosted = "While Boosted";
    public const string OC_ADDED_TO_OWNED = "Added";

    public ValueGetter valueGetter = new PercentileValue();

    /// <summary>Whether the attributes of an item multiply the boosts that the item gives to this property.</summary>
    public bool useGameplayEffectAttributes = true;

    /// <summary>Other properties that receive every boost of this property as well.</summary>
    [NoCycles] public BoostableProperty[] inheritingProperties = [];

    public bool showInStatsPage;
    public bool logOccurrence;
    public int displayPriority;

    readonly List<BoostObject> boosts = [];
    float boostSum;

    /// <summary>Raised when the sum of the property's boosts has changed.</summary>
    public event Action? onBoostChanged;

    public IReadOnlyList<BoostObject> Boosts => boosts;

    /// <summary>
    /// Whether boosts reach this property without being multiplied by the attributes of their source.
    /// </summary>
    public virtual bool IgnoreAttributes => !useGameplayEffectAttributes;

    /// <summary>Whether the sum of the property's boosts differs from zero.</summary>
    public bool IsBoosted => !boostSum.IsNearly(0);

    /// <summary>
    /// Whether the property has any non-zero boost to list, even if its boosts cancel each other out.
    /// </summary>
    public bool ShouldDisplayInStatsPage => boosts.Any(static boost => !boost.GetBoostPercentage().IsNearly(0));

    /// <summary>Returns the property's current value, with all boosts applied.</summary>
    public float GetValue() => valueGetter.GetValue(boostSum);

    /// <summary>
    /// Returns the property's current value rounded to the nearest integer, with halves going to even.
    /// </summary>
    public int GetValueInt() => (int)MathF.Round(GetValue());

    /// <summary>Computes the total of the boosts attached to the property, in percentage points.</summary>
    public float GetModifierPercentage()
    {
        if (boosts.Count == 0) return 0;
        return valueGetter.GetModifierPercentage(boosts.Sum(static boost => boost.GetBoostPercentage()));
    }

    /// <summary>Attaches a boost to the property and to all properties that inherit its boosts.</summary>
    public void AddBoost(BoostObject boost)
    {
        // "While Boosted" must not be saved, because a loaded run begins without boosts.
        if (boosts.Count == 0 && logOccurrence) this.SetOccuredNonPersistent(OC_While_Boosted);
        boosts.Add(boost);
        TrySetOccured(OC_Boosted);

        boost.onBoostObjectChanged += UpdateBoostSum;
        UpdateBoostSum();

        foreach (var property in inheritingProperties) property.AddBoost(boost);
    }

    /// <summary>Detaches a boost from the property and from all properties that inherit its boosts.</summary>
    public void RemoveBoost(BoostObject boost)
    {
        boosts.Remove(boost);
        if (boosts.Count == 0 && logOccurrence) this.ResetOccured(OC_While_Boosted);

        boost.onBoostObjectChanged -= UpdateBoostSum;
        UpdateBoostSum();

        foreach (var property in inheritingProperties) property.RemoveBoost(boost);
    }

    /// <summary>Returns whether another property inherits this property's boosts, directly or indirectly.</summary>
    public bool HasChild(BoostableProperty other) =>
        inheritingProperties.Any(property => property == other || property.HasChild(other));

    /// <summary>Records an occurrence for the property in the run, if the property logs its occurrences.</summary>
    public void TrySetOccured(string action)
    {
        if (logOccurrence) this.SetOccured(action);
    }

    public virtual void SetupQuery(CMSDataTree root)
    {
        if (showInStatsPage) root.Enqueue(this, typeof(BoostableProperty), PROPERTY_IN_STATS_PAGE);
    }

    void IUpdatable.Setup(Action changed) => onBoostChanged += changed;
    void IUpdatable.Dispose(Action changed) => onBoostChanged -= changed;

    void UpdateBoostSum()
    {
        float previousSum = boostSum;
        boostSum = GetModifierPercentage();
        if (!boostSum.IsNearly(previousSum)) onBoostChanged.InvokeSafely(this);
    }
}
