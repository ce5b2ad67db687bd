using Framework;

namespace Game;

/// <summary>
/// A navigation strategy that picks the filter in force on the furnishing screen. After the mask was cleared for the
/// player to choose another, that is the one which was in force before.
/// </summary>
public sealed class SelectCurrentlyActiveFilterMask : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        var mask = CustomizationUIManager.attributeMask;
        if (mask.Count == 0) mask = CustomizationUIManager.restoreMask ?? [];

        var filters = UIManager.GetScreen<CustomizationUIManager>().ToggleManager;
        var element = filters?.GetVisibleToggleWithAttribute(mask)?.Navigatable;
        return element is not null && ShouldBeConsidered(element) ? element : null;
    }
}
