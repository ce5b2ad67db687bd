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

    readonly Row explainPrompt = new()
    {
        Spacing = 14, Align = Anchors.Right, Active = false,
        Children =
        [
            new ButtonPrompt(InputActionIds.UISubmit),
            new SmallText(Text.Key("Journal_Explain_Things")) { WordWrap = false },
        ],
    };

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
                    Children =
                    [
                        new PageHeading(Text.Key("Journal_In_Wagon"), explainPrompt) { Anchor = Anchors.TopLeft }, items,
                    ],
                },
                note,
            ],
        }, 0, PageHeading.Top);
        Add(new PromptUpdater(explainPrompt));
    }

    public override JournalPageType PageType => JournalPageType.Stats;

    public override void ApplyContent()
    {
        items.Refresh();
        properties.UpdateView();
    }

    public override NavigatableElement? GetDefaultElement() => properties.GetFirst();

    /// <summary>Shows the prompt while the submit button explains the items, one after the other.</summary>
    sealed class PromptUpdater(Row prompt) : Component
    {
        protected override void OnUpdate() => prompt.Active =
            !ControllerManager.IsUsingPointer
            && NavigatableBase.currentElement.Alive?.Object is BoostedAttributeDisplay;
    }
}
