using System.Numerics;

namespace Engine;

/// <summary>What the mouse or a finger does. Positions are pixels from the lower left of the window.</summary>
/// <param name="Target">The frontmost thing under the pointer; the handler may be above it in the tree.</param>
/// <param name="Delta">How far the pointer moved in this frame, or how many notches the wheel turned.</param>
public readonly record struct PointerEvent(SceneObject? Target, Vector2 Position, Vector2 Delta = default, PointerButton Button = PointerButton.Left);

public enum MoveDirection { Left, Up, Right, Down, None }

/// <summary>A step of a stick or an arrow key.</summary>
public readonly record struct MoveEvent(Vector2 Vector, MoveDirection Direction);
