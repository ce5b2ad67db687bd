using Engine;
using Framework;

namespace Game;

/// <summary>The pictures of all items in the wagon, which can mark those that raise or lower a property.</summary>
public sealed class ItemStatsDisplay : Grid
{
    const int LargeCells = 15;                  // of more items, all pictures are smaller
    const float LargeCell = 132, SmallCell = 108;

    readonly BoostableAttribute itemAttribute;
    readonly HashSet<EquipableItem> _currentItems = [];
    readonly PoolProvider<ItemCalendarDisplay> itemDisplays;
    readonly TooltipCycle tooltips;
    IReadOnlyList<ItemCalendarDisplay> rows = [];
    BoostableProperty? _currentlyHighlightedProperty;

    /// <param name="itemAttribute">The attribute of the items that are listed.</param>
    public ItemStatsDisplay(BoostableAttribute itemAttribute)
    {
        this.itemAttribute = itemAttribute;
        Anchor = Anchors.Fill;
        Padding = new(0, PageHeading.Bottom - PageHeading.Top + 14, 0, 0);
        Align = Anchors.TopLeft;
        itemDisplays = new(this, static () => new(LargeCell));
        tooltips = new(this);
    }

    /// <summary>Called after the items were listed.</summary>
    public Action? onShowedItems { get; init; }

    /// <summary>Lists the items that stand in the shop now. Without any, the parent is hidden.</summary>
    public void Refresh()
    {
        _currentItems.Clear();
        ShopManager.AppendItemsInActiveSlotCollectionWithAttribute(itemAttribute, _currentItems);
        bool isLarge = _currentItems.Count <= LargeCells;
        CellSize = new(isLarge ? LargeCell : SmallCell);
        Columns = isLarge ? 5 : 6;
        Spacing = isLarge ? 11 : 8;

        rows = itemDisplays.GetAmountAndReset(_currentItems.Count);
        Parent?.Active = _currentItems.Count > 0;
        foreach (var (row, item) in rows.Zip(_currentItems))
        {
            row.Show(item);
            row.Active = true;
        }
        onShowedItems?.Invoke();
        HighlightWithBoostable(_currentlyHighlightedProperty);
    }

    /// <summary>Marks the items that change a property, and lets the others step back.</summary>
    public void HighlightWithBoostable(BoostableProperty? property)
    {
        if (property is null) return;

        _currentlyHighlightedProperty = property;
        foreach (var (row, item) in rows.Zip(_currentItems))
        {
            var boost = property.Boosts.FirstOrDefault(boost => boost.Source == item.gameplayEffect);
            switch (boost?.GetBoostPercentage())
            {
                case > 0:
                    row.Highlight();
                    break;
                case < 0:
                    row.NegativeHighlight();
                    break;
                default:
                    row.UnHighlight(isPale: true);
                    break;
            }
        }
    }

    /// <summary>Opens the tooltip of the next item, for a player without a pointer.</summary>
    public void ShowNextTooltip() => tooltips.Step(includeInactive: false);

    /// <summary>Shows all items alike.</summary>
    public void UnHighlight()
    {
        tooltips.Reset();
        foreach (var row in rows) row.UnHighlight();
    }
}
