using SkiaSharp;

namespace Engine;

/// <summary>The stroke weights in which the body font is available.</summary>
public enum FontWeight { Medium, SemiBold, Bold, ExtraBold }

/// <summary>
/// The TrueType font for all running text, in four weights. Characters that it lacks fall back to a system font.
/// </summary>
public sealed class BodyFont : Font
{
    /// <summary>The height of the body font's capital letters at font size 1.</summary>
    public const float CapHeight = 0.714f;

    [OutlivesRestart("fonts do not change")]
    static readonly Lazy<BodyFont> instance = new(() => new());

    readonly SKTypeface[] faces = [.. Enum.GetNames<FontWeight>().Select(weight => LoadFace($"OpenSans-{weight}.ttf"))];
    readonly GlyphCache glyphCache = new();

    BodyFont()
    {
        using var font = new SKFont(faces[0], 1);
        Ascent = -font.Metrics.Ascent;
        LineHeight = font.Spacing;
    }

    public static BodyFont Instance => instance.Value;

    public override float Ascent { get; }
    public override float LineHeight { get; }

    public override bool HasGlyph(char character) => true;

    public override Glyph GetGlyph(char character, FontWeight weight) =>
        glyphCache.GetGlyph(faces[(int)weight], character);

    public override float GetKerning(in Glyph left, in Glyph right) => glyphCache.GetKerning(left, right);

    /// <summary>Loads a typeface from the engine's font folder.</summary>
    internal static SKTypeface LoadFace(string fileName) =>
        SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "engine", "fonts", fileName));
}
