namespace Engine;

/// <summary>The formatting that the enclosing rich text tags give to a character.</summary>
/// <param name="Colour">Overrides the label's colour, unless null.</param>
/// <param name="Scale">Factor on the label's font size.</param>
/// <param name="Indent">Least distance of the character from the start of its line, in canvas units.</param>
public sealed record TextStyle(
    Colour? Colour = null,
    float Scale = 1,
    bool IsBold = false,
    bool IsUnderlined = false,
    bool IsSuperscript = false,
    float Indent = 0)
{
    /// <summary>The style of characters outside all rich text tags.</summary>
    public static readonly TextStyle Plain = new();
}
