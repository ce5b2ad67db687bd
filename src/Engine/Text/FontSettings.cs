namespace Engine;

/// <summary>The font, size, weight and spacing with which a whole text is laid out.</summary>
/// <param name="LineSpacing">Extra space between lines, in canvas units.</param>
/// <param name="LetterSpacing">Extra space between characters, in canvas units.</param>
/// <param name="MinSize">The size below which no size tag shrinks a letter.</param>
public readonly record struct FontSettings(
    Font Font,
    float Size,
    FontWeight Weight = FontWeight.Medium,
    float LineSpacing = 0,
    float LetterSpacing = 0,
    float MinSize = 0)
{
    // Written out with the weight as a number, because precompiled code allocates whenever a record compares an enum.
    public bool Equals(FontSettings other) =>
        (Font, Size, (int)Weight, LineSpacing, LetterSpacing, MinSize)
        == (other.Font, other.Size, (int)other.Weight, other.LineSpacing, other.LetterSpacing, other.MinSize);

    public override int GetHashCode() => HashCode.Combine(Font, Size, (int)Weight, LineSpacing, LetterSpacing, MinSize);

    /// <summary>Returns the font size of a character or inline picture, with the scale of its style applied.</summary>
    public float GetSize(in StyledChar character)
    {
        float size = character.Style.Scale * Size;
        bool isLetter = character is { Char: not ' ', Picture: null, Style.IsSuperscript: false };
        return isLetter ? MathF.Max(size, MinSize) : size;
    }

    /// <summary>
    /// Returns the glyph of a styled character. A bold tag raises the font weight, but never lowers it.
    /// </summary>
    public Glyph GetGlyph(in StyledChar character)
    {
        bool needsBold = character.Style.IsBold && Weight < FontWeight.Bold;
        return Font.GetGlyph(character.Char, needsBold ? FontWeight.Bold : Weight);
    }
}
