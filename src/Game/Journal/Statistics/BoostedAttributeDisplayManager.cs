using Engine;
using Framework;

namespace Game;

/// <summary>The list of all properties of the shop that are raised or lowered at the moment.</summary>
public sealed class BoostedAttributeDisplayManager : PaperList
{
    const float RowsInView = 9;

    readonly ItemStatsDisplay itemStatsDisplay;
    readonly BoostedAttributeNote note;
    readonly PoolProvider<BoostedAttributeDisplay> boostedAttributeDisplays;
    readonly BodyText noneText = new(Text.Key("Stats_Nothing_Boosted")) { LargeFontSize = 34 };
    List<BoostedAttributeDisplay> _visibleDisplays = [];

    /// <param name="itemStatsDisplay">The items in which a property's row marks those that change it.</param>
    /// <param name="note">Explains the property whose row has the focus.</param>
    public BoostedAttributeDisplayManager(ItemStatsDisplay itemStatsDisplay, BoostedAttributeNote note)
    {
        this.itemStatsDisplay = itemStatsDisplay;
        this.note = note;
        Size = new(JournalPage.ColumnWidth + ScrollbarSpace, RowsInView * BoostedAttributeDisplay.RowHeight);
        Rows.Add(noneText);
        boostedAttributeDisplays = new(Rows, static () => new());
    }

    /// <summary>Lists the properties anew, and explains the first of them unless another is being explained.</summary>
    public void UpdateView()
    {
        boostedAttributeDisplays.HideAll();
        _visibleDisplays.Clear();
        var properties = CMSManager.GetAtomsOfType<BoostableProperty>(BoostableProperty.PROPERTY_IN_STATS_PAGE);
        foreach (var property in properties.Where(static property => property.ShouldDisplayInStatsPage)) Show(property);
        SortByPriority();

        noneText.Active = _visibleDisplays.Count == 0;
        var explained = _visibleDisplays.Find(row => row.boostableProperty == note.Property);
        note.Show((explained ?? _visibleDisplays.FirstOrDefault())?.boostableProperty);
    }

    /// <summary>Adds the row of a property.</summary>
    public void Show(BoostableProperty property)
    {
        var display = boostedAttributeDisplays.GetWhere(row => row.boostableProperty == property || !row.IsBound);
        display.Show(property, itemStatsDisplay, note);
        display.Active = true;
        _visibleDisplays.Add(display);
    }

    /// <summary>Orders the rows by the rank of their properties, and those of the same rank by name.</summary>
    public void SortByPriority()
    {
        _visibleDisplays =
        [
            .. _visibleDisplays
                .OrderByDescending(static row => row.boostableProperty!.displayPriority)
                .ThenBy(static row => row.Name, StringComparer.Ordinal),
        ];
        foreach (var (i, row) in _visibleDisplays.Index()) row.SiblingIndex = i;
    }

    /// <summary>Returns the first row's focusable element, or null if there is none.</summary>
    public NavigatableElement? GetFirst() => _visibleDisplays.FirstOrDefault()?.Navigatable;
}

/// <summary>The row of a property of the shop, with its current value.</summary>
public sealed class BoostedAttributeDisplay : ListRow
{
    public const float RowHeight = 80;

    readonly Image icon = new() { Size = new(52, 52), IsHitTarget = false };
    readonly NameText text = new() { LargeFontSize = 36, WordWrap = false, Grow = 1 };
    readonly NumberText value = new() { LargeFontSize = 38, WordWrap = false };
    readonly HighlightOnSelect highlightOnSelect = new();

    public BoostedAttributeDisplay()
    {
        Height = RowHeight;
        foreach (var part in (UIObject[])[icon, text, value]) Content.Add(part);
        Add(highlightOnSelect);
    }

    /// <summary>The property that the row shows, or null while it has not shown any.</summary>
    public BoostableProperty? boostableProperty { get; private set; }

    /// <summary>Whether the row belongs to a property. It keeps it while it is hidden.</summary>
    public bool IsBound => boostableProperty is not null;

    public void Show(BoostableProperty property, ItemStatsDisplay itemStatsDisplay, BoostedAttributeNote note)
    {
        boostableProperty = property;
        highlightOnSelect.SetReferences(property, itemStatsDisplay, note);
        Name = property.name;
        icon.Picture = SalesCurve.instance.GetIcon(property);
        text.Text = Text.Computed(property.GetName);
        value.Text = Text.Computed(property.GetValueAsString);
        value.Colour = BoostedAttributeNote.GetColour(property, property.GetModifierPercentage());
        OnSubmit = () =>
        {
            if (!ControllerManager.IsUsingPointer) itemStatsDisplay.ShowNextTooltip();
        };
    }
}

/// <summary>Marks the items that change a property, and explains the property, while its row has the focus.</summary>
public sealed class HighlightOnSelect : Component
{
    BoostableProperty? _boostableProperty;
    ItemStatsDisplay? _itemStatsDisplay;
    BoostedAttributeNote? note;

    public void SetReferences(BoostableProperty property, ItemStatsDisplay itemStatsDisplay, BoostedAttributeNote note)
    {
        _boostableProperty = property;
        _itemStatsDisplay = itemStatsDisplay;
        this.note = note;
    }

    protected override void OnCreated()
    {
        var navigatable = Object.Get<NavigatableElement>()!;
        navigatable.onSelected += OnSelected;
        navigatable.onDeselected += OnDeselected;
    }

    void OnSelected()
    {
        if (_boostableProperty is not null) _itemStatsDisplay?.HighlightWithBoostable(_boostableProperty);
        note?.Show(_boostableProperty);
    }

    void OnDeselected() => _itemStatsDisplay?.UnHighlight();
}
