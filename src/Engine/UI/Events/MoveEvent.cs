using System.Numerics;

namespace Engine;

/// <summary>
/// The direction of a UI navigation step (stick, D-pad or arrow key), reduced to left, up, right, down or none.
/// </summary>
public enum MoveDirection { Left, Up, Right, Down, None }

/// <summary>One navigation step made with a stick, the D-pad or an arrow key.</summary>
public readonly record struct MoveEvent(Vector2 Vector, MoveDirection Direction);
