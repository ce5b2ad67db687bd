using System.Numerics;
using System.Reflection;

namespace Engine;

/// <summary>
/// The anchors that tie a UI element to its parent, as fractions of the parent's rectangle from the bottom left.
/// On an axis where min and max are equal the element keeps its own size; otherwise it stretches with the parent.
/// </summary>
public readonly record struct Anchors(Vector2 Min, Vector2 Max)
{
    public static readonly Anchors
        TopLeft = At(0, 1), Top = At(0.5f, 1), TopRight = At(1, 1),
        Left = At(0, 0.5f), Centre = At(0.5f, 0.5f), Right = At(1, 0.5f),
        BottomLeft = At(0, 0), Bottom = At(0.5f, 0), BottomRight = At(1, 0);

    public static readonly Anchors
        StretchTop = new(new(0, 1), new(1, 1)),
        StretchHorizontal = new(new(0, 0.5f), new(1, 0.5f)),
        StretchBottom = new(new(0, 0), new(1, 0)),
        StretchLeft = new(new(0, 0), new(0, 1)),
        StretchVertical = new(new(0.5f, 0), new(0.5f, 1)),
        StretchRight = new(new(1, 0), new(1, 1)),
        Fill = new(new(0, 0), new(1, 1));

    public Vector2 Midpoint => (Min + Max) / 2;

    /// <summary>The fraction of the parent's width and height that a UI element's anchors stretch over.</summary>
    public Vector2 Span => Max - Min;

    /// <summary>Finds the anchors that have a name above, as content writes them.</summary>
    /// <exception cref="ContentError">There are none.</exception>
    public static implicit operator Anchors(string name)
    {
        var places = typeof(Anchors).GetFields(BindingFlags.Public | BindingFlags.Static).ToDictionary(
            static field => field.Name, static field => (Anchors)field.GetValue(null)!);
        return places.TryGetValue(name, out var anchors)
            ? anchors
            : throw new ContentError($"\"{name}\" is no place{Spelling.Suggest(name, places.Keys)}");
    }

    /// <summary>Returns anchors at a single point of the parent, so that the element does not stretch.</summary>
    public static Anchors At(float x, float y) => new(new(x, y), new(x, y));
}
