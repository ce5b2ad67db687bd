using Engine;
using Framework;

namespace Game;

/// <summary>
/// Keeps the row of filters of the furnishing screen: one for each attribute that some owned item has and that content
/// offers as a filter, and those that content always shows. Add it to the row.
/// </summary>
/// <param name="placedToggles">
/// Filters with a place of their own on the screen. Content offers them whatever the player owns.
/// </param>
public sealed class AttributeToggleManager(params AttributeFilterToggle[] placedToggles) : Component
{
    readonly List<AttributeFilterToggle> toggles = [.. placedToggles];
    readonly List<AttributeFilterToggle> visibleToggles = [];

    /// <summary>The attributes whose filter conditions are watched.</summary>
    readonly List<BoostableAttribute> _allAttributes = [];

    bool _currentlyShowingFilters;

    public void Show()
    {
        DisableToggles();
        GenerateDisplay();
    }

    /// <summary>Hides all filters.</summary>
    public void DisableToggles()
    {
        foreach (var toggle in toggles) toggle.Active = false;
        visibleToggles.Clear();
        _currentlyShowingFilters = false;
    }

    /// <summary>Chooses the filter to the right of the present one, and after the last the first.</summary>
    public void ScrollRight() => Scroll(1);

    /// <summary>Chooses the filter to the left of the present one, and after the first the last.</summary>
    public void ScrollLeft() => Scroll(-1);

    /// <summary>Returns the first filter in the row for one of some attributes, or null.</summary>
    public AttributeFilterToggle? GetVisibleToggleWithAttribute(IReadOnlyList<BoostableAttribute> attributes) =>
        visibleToggles.Find(toggle => attributes.Contains(toggle.Attribute));

    protected override void OnEnabled()
    {
        Slots.onAddedItemToOwned += OnItemAdded;
        CustomizationUIManager.onAttributeMaskChangedNoValue += OnAttributeMaskChanged;
        Show();
    }

    protected override void OnDisabled()
    {
        Slots.onAddedItemToOwned -= OnItemAdded;
        CustomizationUIManager.onAttributeMaskChangedNoValue -= OnAttributeMaskChanged;
        DisableToggles();
        StopWatching();
    }

    void GenerateDisplay()
    {
        StopWatching();
        var owned = Slots.Instance.ownedItems.Items.SelectMany(static item => item.GetAttributes());
        _allAttributes.AddRange(owned.Union(placedToggles.Select(static toggle => toggle.Attribute)));
        foreach (var attribute in _allAttributes) attribute.useAsFilterCondition.Setup(OnAttributeConditionChanged);

        var permanent = CMSManager.GetAtomsOfType<BoostableAttribute>()
            .Where(static attribute => attribute.isAlwaysVisibleAsFilterInCustomization);
        var visible = _allAttributes
            .Where(static attribute => attribute.UseAsFilter)
            .Union(permanent)
            .OrderByDescending(static attribute => attribute.displayPriority)
            .ThenBy(static attribute => attribute.name, StringComparer.Ordinal);
        foreach (var (position, attribute) in visible.Index()) DisplayAttribute(attribute, position);
        _currentlyShowingFilters = true;
    }

    void DisplayAttribute(BoostableAttribute attribute, int position)
    {
        var toggle = toggles.Find(toggle => toggle.Attribute == attribute);
        if (toggle is null)
        {
            toggle = Object.Add(new AttributeFilterToggle(attribute) { IsCompact = true });
            toggles.Add(toggle);
        }

        toggle.Active = true;
        if (toggle.Parent == Object) toggle.SiblingIndex = position;
        toggle.OnAttributeMaskChanged();
        visibleToggles.Add(toggle);
    }

    void StopWatching()
    {
        foreach (var attribute in _allAttributes) attribute.useAsFilterCondition.Dispose();
        _allAttributes.Clear();
    }

    void Scroll(int step)
    {
        int current = visibleToggles.FindIndex(static toggle => toggle.IsOn());
        if (current < 0) return;

        int next = (current + step + visibleToggles.Count) % visibleToggles.Count;
        visibleToggles[next].Navigatable.HandleSubmitInput(ignoreMouse: true);
    }

    void OnItemAdded(EquipableItem item) => Regenerate();
    void OnAttributeConditionChanged(bool isFilter) => Regenerate();

    void Regenerate()
    {
        if (_currentlyShowingFilters) Show();
    }

    void OnAttributeMaskChanged()
    {
        foreach (var toggle in visibleToggles) toggle.OnAttributeMaskChanged();
    }
}
