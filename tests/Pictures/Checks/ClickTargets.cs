using System.Numerics;
using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Finds what a click could reach on the screen that is shown now.</summary>
static class ClickTargets
{
    const int SamplesPerSide = 7;

    static readonly List<SceneObject> hits = [];

    /// <summary>Returns all UI elements and world objects that would react to a click somewhere on them.</summary>
    public static List<SceneObject> Find() =>
    [
        .. from target in World.GetAll<SceneObject>(activeOnly: true)
           where IsHandler(target) && IsUsable(target) && GetBounds(target) is { } bounds && IsInFront(target, bounds)
           select target,
    ];

    /// <summary>Returns whether a part of a focusable element can be seen and pointed at.</summary>
    public static bool CanBePointedAt(NavigatableElement element) =>
        element.Object.Get<Shelf>() is not null             // whose books have a camera of their own
        || IsInFront(element.Object, element.GetViewportRect())
        || GetBounds(element.Object) is { } bounds && IsInFront(element.Object, bounds);

    /// <summary>Returns the name by which a fault calls an object.</summary>
    public static string Describe(SceneObject target) =>
        target.Name is "" or "display" ? $"{target.GetType().Name} in {target.Parent?.Name}" : target.Name;

    static bool IsHandler(SceneObject target) =>
        target is IClickHandler or ISubmitHandler || target.Components.Any(IsHandler);

    // A click on a tooltip's owner only shows the tooltip, which hovering does as well.
    static bool IsHandler(Component component) =>
        component is (IClickHandler or ISubmitHandler) and not Tooltip && component.IsRunning;

    static bool IsUsable(SceneObject target) =>
        target is not UIObject { IsInteractable: false }
        && target.Get<NavigatableElement>() is not ({ IsNavigatableInParent: false } or { onSubmit.Active: false });

    static Rectangle? GetBounds(SceneObject target) => target switch
    {
        UIObject { Canvas: not null } element => element.GetViewportBounds(),
        _ => target.Get<NavigatableElement3D>()?.GetViewportRect(),
    };

    static bool IsInFront(SceneObject target, Rectangle bounds)
    {
        for (int i = 0; i < SamplesPerSide * SamplesPerSide; i++)
        {
            var sample = new Vector2(i % SamplesPerSide + 0.5f, i / SamplesPerSide + 0.5f) / SamplesPerSide;
            var point = bounds.BottomLeft + bounds.Size * sample;
            if (!new Rectangle(0, 0, 1, 1).Contains(point)) continue;

            HitTest.Find(point * Screen.Size, hits);
            if (hits.Count > 0 && FindHandler(hits[0]) == target) return true;
        }
        return false;
    }

    static SceneObject? FindHandler(SceneObject? target)
    {
        while (target is not null && !IsHandler(target)) target = target.Parent;
        return target;
    }
}
