using Engine;
using Framework;

namespace Game;

/// <summary>An asset that is the page of the shop.</summary>
public sealed class ShopPageTemplate : JournalPageTemplate
{
    /// <summary>The attribute of the items that the page lists.</summary>
    public required BoostableAttribute itemAttribute;

    public override JournalPage CreatePage() => new ShopPage(this);
}

/// <summary>
/// The journal's page about the shop: on the left the properties that are raised or lowered today, on the right the
/// items that do so.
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
        PlaceLeft(properties, 0, PageHeading.Bottom + 8);

        // Without items, the note moves up to the top.
        PlaceRight(new Column
        {
            Children =
            [
                new UIObject
                {
                    Size = new(ColumnWidth, 540),
                    Children = [new PageHeading(Text.Key("Journal_In_Wagon")) { Anchor = Anchors.TopLeft }, items],
                },
                note,
            ],
        }, 0, PageHeading.Top);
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
