namespace Engine;

/// <summary>A picture that stands in a line like a letter, such as the button to press.</summary>
/// <param name="Caption">What a key bears.</param>
/// <param name="Background">What the picture lies on, so that it can be seen on any colour.</param>
/// <param name="Height">In sizes of the text around.</param>
public sealed record InlinePicture(Picture Picture, string Caption = "", Picture? Background = null, float Height = 1.3f)
{
    const float Middle = 0.36f;                         // above the baseline, in sizes of the text

    // shares of the height
    const float CaptionSize = 0.48f, CaptionMargin = 0.23f;
    internal const float CaptionBaseline = 0.41f;           // a key shows its front edge below its face
    internal static readonly Colour CaptionColour = "#2E2A3A";

    internal const float ScaleOnBackground = 0.7f;

    static readonly Dictionary<string, IReadOnlyList<InlinePicture>> sheets = [];

    /// <summary>Makes pictures known to texts: <c>&lt;sprite="Icons" index=3&gt;</c> is the fourth of the sheet "Icons".</summary>
    public static void Register(string sheet, IReadOnlyList<InlinePicture> pictures) => sheets[sheet] = pictures;

    internal static InlinePicture? Find(string sheet, int index) =>
        sheets.TryGetValue(sheet, out var pictures) && index >= 0 && index < pictures.Count ? pictures[index] : null;

    internal float MeasureWidth(in FontSettings setting, float size) =>
        MathF.Max(Height * size * Picture.Size.X / Picture.Size.Y, Caption.Length == 0 ? 0 : LayOutCaption(setting, size).Width + 2 * CaptionMargin * Height * size);

    internal TextLayout LayOutCaption(in FontSettings setting, float size) =>
        new([.. Caption.Select(letter => new StyledChar(letter, TextStyle.Plain))], setting with { Size = size * Height * CaptionSize, Weight = FontWeight.Bold, LetterSpacing = 0 });

    /// <summary>Its rectangle, seen from its place on the baseline.</summary>
    internal Rectangle GetBounds(float width, float size) => new(0, (Middle - Height / 2) * size, width, Height * size);
}
