using System.Numerics;

namespace Engine;

/// <summary>The data of a mouse or touch event.</summary>
/// <param name="Target">The frontmost object under the pointer. The handler may be on one of its ancestors.</param>
/// <param name="Position">Pointer position in pixels from the bottom left of the window.</param>
/// <param name="Delta">Pixels that the pointer moved in this frame, or notches that the wheel turned.</param>
public readonly record struct PointerEvent(
    SceneObject? Target, Vector2 Position, Vector2 Delta = default, PointerButton Button = PointerButton.Left);
