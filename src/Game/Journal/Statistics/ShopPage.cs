using Engine;

namespace Game;

/// <summary>An asset that is the page of the shop.</summary>
public sealed class ShopPageTemplate : JournalPageTemplate
{
    /// <summary>The attribute of the items that the page lists.</summary>
    public required BoostableAttribute itemAttribute;

    public override JournalPage CreatePage() => new ShopPage(this);
}

/// <summary>
/// The journal's page about the shop: the properties that are raised or lowered today on the left, and the items that
/// do so on the right.
/// </summary>
public sealed class ShopPage : JournalPage
{
    readonly BoostedAttributeDisplayManager properties;
    readonly ItemStatsDisplay items;
    readonly BoostedAttributeNote note = new();

    public ShopPage(ShopPageTemplate template) : base(template)
    {
        items = new(template.itemAttribute);
        properties = new(items, note);
        PlaceLeft(new PageHeading(Text.Key("Journal_Shop_Today")), 0, PageHeading.Top);
        PlaceLeft(properties, 0, PageHeading.Bottom);
        PlaceRight(new UIObject
        {
            Size = new(ColumnWidth, 460),
            Children = [new PageHeading(Text.Key("Journal_In_Wagon")) { Anchor = Anchors.TopLeft }, items],
        }, 0, PageHeading.Top);
        PlaceRight(note, 0, 700);
    }

    public override JournalPageType PageType => JournalPageType.Stats;

    public override void ApplyContent()
    {
        base.ApplyContent();
        items.Refresh();
        properties.UpdateView();
    }

    public override NavigatableElement? GetDefaultElement() => properties.GetFirst();
}
