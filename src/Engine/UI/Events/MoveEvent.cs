using System.Numerics;

namespace Engine;

/// <summary>A navigation direction reduced to its dominant axis.</summary>
public enum MoveDirection { Left, Up, Right, Down, None }

/// <summary>One navigation step made with a stick, the D-pad or an arrow key.</summary>
public readonly record struct MoveEvent(Vector2 Vector, MoveDirection Direction);
