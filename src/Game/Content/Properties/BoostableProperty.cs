using Engine;

namespace Game;

/// <summary>
/// A number of the game that effects raise or lower: how well crime sells, what a journey costs. It is worked out from a base
/// and the sum of the boosts that are attached just now; nothing of it is saved.
/// </summary>
public partial class BoostableProperty : Asset, IContentAtomQuery, ITooltip, IUpdatable
{
    public const byte PROPERTY_IN_STATS_PAGE = 1;
    public const string OC_Boosted = "Has Been Boosted", OC_While_Boosted = "While Boosted", OC_ADDED_TO_OWNED = "Added";

    public ValueGetter valueGetter = new PercentileValue();
    public bool useGameplayEffectAttributes = true;         // the attributes of a thing multiply what it does to this property
    [NoCycles] public BoostableProperty[] inheritingProperties = [];    // get every boost of this one, too
    public bool showInStatsPage, logOccurrence;
    public int displayPriority;

    readonly List<BoostObject> boosts = [];
    float currentValue;                                     // the sum of all boosts

    public event Action? onBoostChanged;

    public IReadOnlyList<BoostObject> Boosts => boosts;
    public virtual bool IgnoreAttributes => !useGameplayEffectAttributes;
    public bool IsBoosted => !currentValue.IsNearly(0);
    public bool ShouldDisplayInStatsPage => boosts.Any(static boost => !boost.GetBoostPercentage().IsNearly(0));

    public float GetValue() => valueGetter.GetValue(currentValue);

    /// <summary>Halves go to the even neighbour.</summary>
    public int GetValueInt() => (int)MathF.Round(GetValue());

    public float GetModifierPercentage() =>
        boosts.Count == 0 ? 0 : valueGetter.GetModifierPercentage(boosts.Sum(static boost => boost.GetBoostPercentage()));

    public void AddBoost(BoostObject boost)
    {
        if (boosts.Count == 0 && logOccurrence) this.SetOccuredNonPersistent(OC_While_Boosted);      // a loaded run begins without boosts
        boosts.Add(boost);
        TrySetOccured(OC_Boosted);
        boost.onBoostObjectChanged += InvokeOnBoostChanged;
        InvokeOnBoostChanged();
        foreach (var property in inheritingProperties) property.AddBoost(boost);
    }

    public void RemoveBoost(BoostObject boost)
    {
        boosts.Remove(boost);
        if (boosts.Count == 0 && logOccurrence) this.ResetOccured(OC_While_Boosted);
        boost.onBoostObjectChanged -= InvokeOnBoostChanged;
        InvokeOnBoostChanged();
        foreach (var property in inheritingProperties) property.RemoveBoost(boost);
    }

    /// <summary>Whether boosts of this property reach the other one.</summary>
    public bool HasChild(BoostableProperty other) =>
        inheritingProperties.Any(property => property == other || property.HasChild(other));

    public void TrySetOccured(string what)
    {
        if (logOccurrence) this.SetOccured(what);
    }

    public virtual void SetupQuery(CMSDataTree root)
    {
        if (showInStatsPage) root.Enqueue(this, typeof(BoostableProperty), PROPERTY_IN_STATS_PAGE);
    }

    void IUpdatable.Setup(Action changed) => onBoostChanged += changed;
    void IUpdatable.Dispose(Action changed) => onBoostChanged -= changed;

    void InvokeOnBoostChanged()
    {
        float before = currentValue;
        currentValue = GetModifierPercentage();
        if (!currentValue.IsNearly(before)) onBoostChanged.InvokeSafely(this);
    }
}
