using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Publishes the screen position of a UI element under the element's name, so that a scene can fit its camera to the
/// UI without knowing it. Names must be unique: the first element keeps a name, and any namesake gives it up.
/// </summary>
public sealed class ScreenPositionReporter : Component
{
    static readonly Dictionary<string, ScreenPositionReporter> reporters = [];

    public static IReadOnlyDictionary<string, ScreenPositionReporter> activeReporters => reporters;

    /// <summary>Returns the UI element's centre in the viewport, from (0, 0) at the bottom left to (1, 1).</summary>
    public Vector2 GetViewportPositionPosition() => ((UIObject)Object).GetViewportBounds().Centre;

    protected override void OnEnabled() => reporters.TryAdd(Object.Name, this);
    protected override void OnDisabled() => reporters.Remove(Object.Name);
}
