using Framework;

namespace Game;

/// <summary>
/// A navigation strategy of a group that picks the button of the place with the highest priority at which the shop can
/// open.
/// </summary>
public sealed class LocationButtonSelectionBehaviour : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (!CMSManager.TryGetHighestPriorityAvailableAtom<LocationTemplate>(out var place)) return null;

        return (data.origin as NavigatableGroup)?.GetNavigatables().FirstOrDefault(
            element => element.Object is LocationButton button && button.Template == place && ShouldBeConsidered(element));
    }
}
