using System.Numerics;

namespace Engine;

/// <summary>A thickness for each of the four sides of a rectangle, used for padding, margins and borders.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Edges(float all) : this(all, all, all, all) { }
    public Edges(float horizontal, float vertical) : this(horizontal, vertical, horizontal, vertical) { }

    /// <summary>The space that the four edges take up: left plus right, and top plus bottom.</summary>
    public Vector2 TotalSize => new(Left + Right, Top + Bottom);

    public static implicit operator Edges(float all) => new(all);

    public static Edges operator *(Edges edges, float factor) =>
        new(edges.Left * factor, edges.Top * factor, edges.Right * factor, edges.Bottom * factor);
}
