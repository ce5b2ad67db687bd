using Framework;

namespace Game;

/// <summary>Base class of the triggers that fire for visitors, or for those of one archetype.</summary>
public abstract class VisitorTrigger : TriggerCondition
{
    /// <summary>The archetype for whose visitors the trigger fires, or null for all.</summary>
    public VisitorArchetype? visitorArchetype;

    protected BaseReplacementPair VisitorPair =>
        visitorArchetype is null ? CreateVisitorPair() : CreateVisitorPair(visitorArchetype);

    /// <summary>
    /// Returns the substitution of "$Visitor" by the name of a character, or else by "somebody", with the archetypes if
    /// there are any.
    /// </summary>
    internal static BaseReplacementPair CreateVisitorPair(params BaseArchetype[] archetypes) => new StaticReplacementPair(
        "$Visitor",
        archetypes switch
        {
            [] => "Someone".Localize(),
            [Character character] => character.GetLocalizedName(),
            _ => "Someone_Of".Localize(new StaticReplacementPair("$Archetype", List(archetypes))),
        });

    protected void Check(VisitorTemplate visitor)
    {
        if (visitorArchetype is null || visitor.IsArchetype(visitorArchetype)) Invoke();
    }

    static string List(BaseArchetype[] archetypes) =>
        string.Join(", ", archetypes.Select(static archetype => archetype.GetLocalizedName()));
}

/// <summary>A trigger that fires whenever a visitor enters the shop.</summary>
public sealed class OnVisitorEntry : VisitorTrigger
{
    public override string GetDescription() => "Condition_On_Visitor_Entry".Localize(VisitorPair);

    protected override void InternalSetup() => Visitor.OnVisitorEnteredShop += Check;
    protected override void InternalDisposing() => Visitor.OnVisitorEnteredShop -= Check;
}

/// <summary>A trigger that fires whenever a visitor leaves the shop.</summary>
public sealed class OnVisitorExit : VisitorTrigger
{
    public override string GetDescription() => "Condition_On_Visitor_Exit".Localize(VisitorPair);

    protected override void InternalSetup() => Visitor.OnVisitorLeftShop += Check;
    protected override void InternalDisposing() => Visitor.OnVisitorLeftShop -= Check;
}

/// <summary>A trigger that fires whenever a visitor buys a book, alone or on advice.</summary>
public sealed class OnVisitorPurchase : TriggerCondition
{
    /// <summary>
    /// A part of the asset name of the buyers' archetype, such as "Parent", or of a character, or "Any" for everybody.
    /// </summary>
    [ArchetypeName] public string visitorName = "";

    public override string GetDescription()
    {
        var buyers = CMSManager.AllAssets.OfType<VisitorTemplate>()
            .Select(static visitor => visitor.visitorArchetype).OfType<BaseArchetype>().Distinct().Where(IsNamed);
        BaseArchetype[] named = visitorName is "" or ArchetypeNameAttribute.Anybody ? [] : [.. buyers];
        return "Condition_On_Visitor_Purchase".Localize(VisitorTrigger.CreateVisitorPair(named));
    }

    protected override void InternalSetup() => Visitor.onVisitorBought += Check;
    protected override void InternalDisposing() => Visitor.onVisitorBought -= Check;

    bool IsNamed(BaseArchetype archetype) => archetype.name.Contains(visitorName, StringComparison.Ordinal);

    void Check(BaseArchetype? archetype, Genre genre)
    {
        if (visitorName == ArchetypeNameAttribute.Anybody || (archetype is not null && IsNamed(archetype))) Invoke();
    }
}

/// <summary>A trigger that fires when half of the day's visitors have entered the shop.</summary>
public sealed class OnMidVisitorEntersShop : TriggerCondition
{
    public LocalizedString _description = "Empty";

    public override string GetDescription() => _description.GetProperty();

    protected override void InternalSetup() => Visitor.OnVisitorEnteredShop += Check;
    protected override void InternalDisposing() => Visitor.OnVisitorEnteredShop -= Check;

    // The one who enters is counted only afterwards.
    void Check(VisitorTemplate visitor)
    {
        if (Location.VisitorsInShopToday + 1 == (int)MathF.Round(Location.VisitorsToday * 0.5f)) Invoke();
    }
}

/// <summary>A trigger that fires when the last of the day's visitors enters the shop.</summary>
public sealed class OnLastVisitorEntersShop : TriggerCondition
{
    public override string GetDescription() => "When_Your_Last_Customer_Enters_Your_Shop".Localize();

    protected override void InternalSetup() => Visitor.OnVisitorEnteredShop += Check;
    protected override void InternalDisposing() => Visitor.OnVisitorEnteredShop -= Check;

    // The one who enters is counted only afterwards.
    void Check(VisitorTemplate visitor)
    {
        if (Location.VisitorsInShopToday + 1 >= Location.VisitorsToday) Invoke();
    }
}

/// <summary>A trigger that fires when the last of the day's visitors comes into sight.</summary>
public sealed class OnLastVisitorSpawned : TriggerCondition
{
    public override string GetDescription() => "When_Your_Last_Customer_Approaches_Your_Shop".Localize();

    protected override void InternalSetup() => VisitorSpawner.OnVisitorSpawned += Check;
    protected override void InternalDisposing() => VisitorSpawner.OnVisitorSpawned -= Check;

    void Check(Visitor visitor)
    {
        if (Location.VisitorsSpawnedToday >= Location.VisitorsToday) Invoke();
    }
}
