using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// A navigation strategy that picks the element nearest to the one that asks, which is that element itself if it can
/// take the focus.
/// </summary>
public sealed class ClosestElementNavigationBehaviour : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (data.origin is null) return null;

        var start = GetCentre(data.origin);
        return NavigatableBase.CurrentlyAvailable
            .Where(ShouldBeConsidered)
            .MinBy(element => Vector2.DistanceSquared(GetCentre(element), start));
    }

    /// <summary>Returns the centre of an element or group in units of the screen's width.</summary>
    static Vector2 GetCentre(NavigatableBase navigatable) =>
        navigatable.GetViewportRect().Centre * new Vector2(1, Screen.Size.Y / Screen.Size.X);
}

/// <summary>A navigation strategy of a group that picks the member nearest to the focus.</summary>
public sealed class SelectClosestInGroup : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (NavigatableBase.currentElement.Alive is not { } current) return null;

        var start = current.GetViewportRect().Centre;
        return (data.origin as NavigatableGroup)?.GetNavigatables()
            .Where(ShouldBeConsidered)
            .MinBy(element => Vector2.DistanceSquared(element.GetViewportRect().Centre, start));
    }
}

/// <summary>
/// A navigation strategy that picks the element under the centre of the one that asks, such as under a cursor.
/// </summary>
public sealed class OverlapNavigationBehaviour : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (data.origin is null) return null;

        var point = data.origin.GetViewportRect().Centre;
        return NavigatableBase.CurrentlyAvailable
            .Where(element => ShouldBeConsidered(element) && element.GetViewportRect().Contains(point))
            .MinBy(element => Vector2.DistanceSquared(element.GetViewportRect().Centre, point));
    }
}

/// <summary>
/// A navigation strategy that picks the world object which the main camera sees behind the centre of the element that
/// asks.
/// </summary>
public sealed class RaycastNavigationBehaviour : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (MainCamera.camera is not { } camera || data.origin is null) return null;

        var ray = camera.ViewportToRay(data.origin.GetViewportRect().Centre);
        if (!CollisionWorld.Raycast(ray, out var hit, layers: camera.LayerMask)) return null;

        var target = hit.Collider.Object;
        var element = target.GetInChildren<NavigatableElement3D>() ?? target.GetInParents<NavigatableElement3D>();
        return element is { IsNavigatableInParent: true } ? element : null;
    }
}
