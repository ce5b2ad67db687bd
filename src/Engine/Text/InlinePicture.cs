namespace Engine;

/// <summary>A picture that stands in a line like a letter, such as the button to press. A key also bears its name.</summary>
public sealed record InlinePicture(Picture Picture, string Caption = "")
{
    // shares of the size of the text around
    const float Height = 1.3f, Middle = 0.36f, CaptionSize = 0.62f, CaptionMargin = 0.3f;

    internal const float CaptionRise = 0.41f;           // a key shows its front edge below its face
    internal static readonly Colour CaptionColour = "#2E2A3A";

    static readonly Dictionary<string, IReadOnlyList<InlinePicture>> sheets = [];

    /// <summary>Makes pictures known to texts: <c>&lt;sprite="Icons" index=3&gt;</c> is the fourth of the sheet "Icons".</summary>
    public static void Register(string sheet, IReadOnlyList<InlinePicture> pictures) => sheets[sheet] = pictures;

    internal static InlinePicture? Find(string sheet, int index) =>
        sheets.TryGetValue(sheet, out var pictures) && index >= 0 && index < pictures.Count ? pictures[index] : null;

    internal float MeasureWidth(in Typesetting setting, float size) =>
        MathF.Max(Height * size * Picture.Size.X / Picture.Size.Y, Caption.Length == 0 ? 0 : SetCaption(setting, size).Width + 2 * CaptionMargin * size);

    internal TextLayout SetCaption(in Typesetting setting, float size) =>
        new([.. Caption.Select(letter => new Symbol(letter, Style.Plain))], setting with { Size = size * CaptionSize, Weight = Weight.Bold, LetterSpacing = 0 });

    /// <summary>Its rectangle, seen from its place on the baseline.</summary>
    internal static Rectangle Place(float width, float size) => new(0, (Middle - Height / 2) * size, width, Height * size);
}
