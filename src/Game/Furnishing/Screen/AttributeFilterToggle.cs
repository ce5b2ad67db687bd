using Engine;
using Framework;

namespace Game;

/// <summary>
/// A tab of the furnishing screen that lists only the items with one attribute. While it is chosen it names the
/// attribute and, if something boosts that, its value.
/// </summary>
public sealed class AttributeFilterToggle : Tab
{
    readonly NumberText boostText = new() { FontSize = 26, Colour = UIColours.GoodNews, Active = false };
    readonly Tooltip tooltip;

    // Hardly beyond the tab's edge, where the next tab would cover it.
    readonly CountBadge badge = new(0) { Anchor = Anchors.TopRight, Pivot = new(0.9f, 0.5f), IgnoresLayout = true };

    public AttributeFilterToggle(BoostableAttribute attribute)
        : base(Text.Computed(attribute.GetTitle), attribute.icon)
    {
        Name = attribute.name;
        Attribute = attribute;
        Height = 66;
        OnSubmit = () => UIManager.GetScreen<CustomizationUIManager>().SetMask(attribute);
        Content.Add(boostText).Add(new BoostablePropertyInspector(attribute, boostText));

        Add(badge);
        badge.Number.LargeFontSize = 32;            // the large UI has to shrink the row of tabs
        tooltip = new(attribute);
        Add(tooltip);
        Add(new ChangeListener(this));

        // The gamepad and the keyboard have buttons of their own for the filters, so the focus stays on the cards.
        this.ForPointerOnly();
    }

    public BoostableAttribute Attribute { get; }

    protected override float Margin => 20;

    /// <summary>Returns whether the filter is in force.</summary>
    public bool IsOn() => CustomizationUIManager.attributeMask.Contains(Attribute);

    public void OnAttributeMaskChanged()
    {
        bool isOn = IsOn();
        if (isOn == IsActiveTab) return;

        IsActiveTab = isOn;
        Refresh();
    }

    void Refresh()
    {
        boostText.Active = IsActiveTab && Attribute.IsBoosted;

        // The chosen tab has its name on it. All that is left to explain is what boosts the attribute.
        tooltip.SetTooltipAsset(IsActiveTab && !Attribute.IsBoosted ? null : Attribute);

        // The cards of the chosen filter have badges of their own, and that for all items would only add them up.
        bool countsNewItems = !IsActiveTab
            && !UIManager.GetScreen<CustomizationUIManager>().defaultAttributes.Contains(Attribute);
        int newItems = !countsNewItems ? 0 : Newable<EquipableItem>.Instance.newEntries.Items.Count(HasThisAttribute);
        badge.Active = newItems > 0;
        badge.Number.Text = Text.Number(newItems);

        bool HasThisAttribute(EquipableItem item) => item.HasAttribute(Attribute);
    }

    /// <summary>Refreshes a filter when its attribute is boosted, or an item gains or loses its new mark.</summary>
    sealed class ChangeListener(AttributeFilterToggle filter) : Component
    {
        Newable<EquipableItem> marks = null!;

        protected override void OnEnabled()
        {
            marks = Newable<EquipableItem>.Instance;
            marks.onNewnessChanged += OnNewnessChanged;
            filter.Attribute.onBoostChanged += filter.Refresh;
            filter.Refresh();
        }

        protected override void OnDisabled()
        {
            marks.onNewnessChanged -= OnNewnessChanged;
            filter.Attribute.onBoostChanged -= filter.Refresh;
        }

        void OnNewnessChanged(EquipableItem item) => filter.Refresh();
    }
}
