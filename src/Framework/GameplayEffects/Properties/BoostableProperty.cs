using Engine;

namespace Framework;

/// <summary>
/// An asset for a property: a number that effects raise or lower, such as the sale chance of a genre or the cost of
/// travel. Its value is computed from a base and the sum of the boosts currently attached. Nothing of it is saved.
/// </summary>
public partial class BoostableProperty : Asset, IContentAtomQuery, ITooltip, IUpdatable
{
    /// <summary>
    /// The content index key under which the properties shown on the statistics screen are found.
    /// </summary>
    public const byte PROPERTY_IN_STATS_PAGE = 1;

    public const string OC_Boosted = "Has Been Boosted";
    public const string OC_While_Boosted = "While Boosted";
    public const string OC_ADDED_TO_OWNED = "Added";

    public ValueGetter valueGetter = new PercentileValue();

    /// <summary>Whether an item's attributes multiply the bonuses that the item gives to this property.</summary>
    public bool useGameplayEffectAttributes = true;

    /// <summary>Other properties that also receive every boost (bonus or penalty) given to this property.</summary>
    [NoCycles] public BoostableProperty[] inheritingProperties = [];

    public Picture? icon;
    public bool showInStatsPage;
    public bool logOccurrence;
    public int displayPriority;

    /// <summary>Whether the player pays this value, so that the journal shows a lower one as good news.</summary>
    public bool isCost;

    readonly List<BoostObject> boosts = [];
    float boostSum;

    /// <summary>Raised when the sum of the bonuses and penalties on this property has changed.</summary>
    public event Action? onBoostChanged;

    public IReadOnlyList<BoostObject> Boosts => boosts;

    /// <summary>
    /// Whether bonuses reach this property without being multiplied by the attributes of the item or effect that
    /// gives them.
    /// </summary>
    public virtual bool IgnoreAttributes => !useGameplayEffectAttributes;

    /// <summary>Whether the bonuses and penalties on this property add up to anything but zero.</summary>
    public bool IsBoosted => !boostSum.IsNearly(0);

    /// <summary>
    /// Whether this property has any non-zero bonus or penalty to list on the statistics screen, even if they
    /// cancel each other out.
    /// </summary>
    public bool ShouldDisplayInStatsPage => boosts.Any(static boost => !boost.GetBoostPercentage().IsNearly(0));

    /// <summary>Returns the property's current value, with all bonuses and penalties applied.</summary>
    public float GetValue() => valueGetter.GetValue(boostSum);

    /// <summary>
    /// Returns the property's current value rounded to the nearest integer, with halves going to even.
    /// </summary>
    public int GetValueInt() => (int)MathF.Round(GetValue());

    /// <summary>Computes the total of the bonuses and penalties on this property, in percentage points.</summary>
    public float GetModifierPercentage()
    {
        if (boosts.Count == 0) return 0;
        return valueGetter.GetModifierPercentage(boosts.Sum(static boost => boost.GetBoostPercentage()));
    }

    /// <summary>Attaches a bonus or penalty to this property and to all properties that inherit from it.</summary>
    public void AddBoost(BoostObject boost)
    {
        // "While Boosted" must not be saved, because a loaded run begins without boosts.
        if (boosts.Count == 0 && logOccurrence) this.SetOccuredNonPersistent(OC_While_Boosted);
        boosts.Add(boost);
        TrySetOccured(OC_Boosted);

        boost.onBoostObjectChanged += InvokeOnBoostChanged;
        InvokeOnBoostChanged();

        foreach (var property in inheritingProperties) property.AddBoost(boost);
    }

    /// <summary>Detaches a bonus or penalty from this property and from all properties that inherit from it.</summary>
    public void RemoveBoost(BoostObject boost)
    {
        boosts.Remove(boost);
        if (boosts.Count == 0 && logOccurrence) this.ResetOccured(OC_While_Boosted);

        boost.onBoostObjectChanged -= InvokeOnBoostChanged;
        InvokeOnBoostChanged();

        foreach (var property in inheritingProperties) property.RemoveBoost(boost);
    }

    /// <summary>
    /// Returns whether another property inherits this property's bonuses and penalties, directly or indirectly.
    /// </summary>
    public bool HasChild(BoostableProperty other) =>
        inheritingProperties.Any(property => property == other || property.HasChild(other));

    /// <summary>
    /// Records an event for this property, such as being boosted, in the run's history, if the property is set
    /// to record its events.
    /// </summary>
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

    void InvokeOnBoostChanged()
    {
        float previousSum = boostSum;
        boostSum = GetModifierPercentage();
        if (!boostSum.IsNearly(previousSum)) onBoostChanged.InvokeSafely(this);
    }
}
