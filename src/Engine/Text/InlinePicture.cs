namespace Engine;

/// <summary>An inline sprite: a picture laid out in rich text like a character, such as a button glyph.</summary>
/// <param name="Caption">Text drawn on top of the picture, such as the name of a keyboard key.</param>
/// <param name="Background">A picture drawn behind it, so that it stands out on any colour.</param>
public sealed record InlinePicture(Picture Picture, string Caption = "", Picture? Background = null)
{
    /// <summary>The factor by which an icon inside text shrinks when it is drawn on a background picture.</summary>
    internal const float ScaleOnBackground = 0.7f;

    /// <summary>
    /// The height of the caption's baseline on a keyboard key icon, as a fraction of the icon's height from its bottom.
    /// </summary>
    internal const float CaptionBaseline = 0.37f;

    /// <summary>The height of the picture's centre above the baseline, in multiples of the font size.</summary>
    internal const float CentreAboveBaseline = 0.36f;

    const float Height = 1.3f;                                  // in multiples of the font size
    const float CaptionSize = 0.59f, CaptionMargin = 0.23f;     // fractions of the picture's height

    internal static readonly Colour CaptionColour = "#2E2A3A";

    static readonly Dictionary<string, IReadOnlyList<InlinePicture>> sheets = [];

    /// <summary>
    /// Registers a named sprite sheet for rich text: <c>&lt;sprite="Icons" index=3&gt;</c> shows the fourth picture of
    /// the sheet "Icons". A sheet of the same name is replaced.
    /// </summary>
    public static void Register(string sheet, IReadOnlyList<InlinePicture> pictures) => sheets[sheet] = pictures;

    /// <summary>Returns a picture of a registered sprite sheet, or null if the sheet or index is unknown.</summary>
    internal static InlinePicture? Find(string sheet, int index) =>
        sheets.TryGetValue(sheet, out var pictures) && index >= 0 && index < pictures.Count ? pictures[index] : null;

    /// <summary>Returns the inline picture's width at a font size, widened if its caption needs more room.</summary>
    internal float MeasureWidth(in FontSettings settings, float fontSize)
    {
        float pictureWidth = Height * fontSize * Picture.Size.X / Picture.Size.Y;
        if (Caption.Length == 0) return pictureWidth;

        float captionWidth = LayOutCaption(settings, fontSize).Width + 2 * CaptionMargin * Height * fontSize;
        return MathF.Max(pictureWidth, captionWidth);
    }

    /// <summary>Returns the caption's font size in a text of the given font size.</summary>
    public static float GetCaptionSize(float fontSize) => fontSize * Height * CaptionSize;

    internal TextLayout LayOutCaption(in FontSettings settings, float fontSize) => new(
        [.. Caption.Select(static character => new StyledChar(character, TextStyle.Plain))],
        settings with { Size = GetCaptionSize(fontSize), Weight = FontWeight.Bold, LetterSpacing = 0 });

    /// <summary>Returns the inline picture's rectangle, relative to its position on the text's baseline.</summary>
    internal static Rectangle GetBounds(float width, float fontSize) =>
        new(0, (CentreAboveBaseline - Height / 2) * fontSize, width, Height * fontSize);
}
