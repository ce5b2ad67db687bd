using Engine;

namespace Game;

/// <summary>The row of filters by which the player narrows the item list.</summary>
public sealed class AttributeToggleManager : Component
{
    public bool IsShowingFilters { get; private set; }

    public void Show() => IsShowingFilters = true;

    public void DisableToggles() => IsShowingFilters = false;
}
