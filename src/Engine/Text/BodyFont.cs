using SkiaSharp;

namespace Engine;

public enum FontWeight { Medium, SemiBold, Bold, ExtraBold }

/// <summary>
/// The font of all running text, in four weights. A letter that it lacks is borrowed from the first font of the system
/// that has it.
/// </summary>
public sealed class BodyFont : Font
{
    /// <summary>Of size 1.</summary>
    public const float CapHeight = 0.714f;

    const float UnitsPerSize = 1000;

    [OutlivesRestart("fonts do not change")] static readonly Lazy<BodyFont> instance = new(() => new());

    readonly SKTypeface[] faces = [.. Enum.GetNames<FontWeight>().Select(weight => SKTypeface.FromFile(
        Path.Combine(AppContext.BaseDirectory, "engine", "fonts", $"OpenSans-{weight}.ttf")))];
    readonly Dictionary<(char, FontWeight), Glyph> known = [];
    readonly Dictionary<(object, int, int), float> pairs = [];

    BodyFont()
    {
        using var font = new SKFont(faces[0], 1);
        (Ascent, LineHeight) = (-font.Metrics.Ascent, font.Spacing);
    }

    public static BodyFont Instance => instance.Value;

    public override float Ascent { get; }
    public override float LineHeight { get; }

    public override bool HasGlyph(char letter) => true;

    public override Glyph GetGlyph(char letter, FontWeight weight)
    {
        if (known.TryGetValue((letter, weight), out var found)) return found;
        var face = faces[(int)weight];
        if (face.GetGlyphs([letter])[0] == 0) face = SKFontManager.Default.MatchCharacter(null, face.FontStyle, null, letter) ?? face;
        using var font = new SKFont(face, UnitsPerSize) { Hinting = SKFontHinting.None, LinearMetrics = true };
        return known[(letter, weight)] = new(face, font.GetGlyph(letter), font.MeasureText([letter]) / UnitsPerSize);
    }

    public override float GetKerning(in Glyph left, in Glyph right)
    {
        if (left.Face != right.Face || left.Face is not SKTypeface { HasGetKerningPairAdjustments: true } face) return 0;
        var key = (left.Face, left.Id, right.Id);
        if (pairs.TryGetValue(key, out float known)) return known;
        return pairs[key] = face.GetKerningPairAdjustments([(ushort)left.Id, (ushort)right.Id])[0] / (float)face.UnitsPerEm;
    }
}
