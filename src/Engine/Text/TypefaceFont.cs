using System.Collections.Concurrent;
using SkiaSharp;

namespace Engine;

/// <summary>The stroke weights in which text can be set.</summary>
public enum FontWeight { Medium, SemiBold, Bold, ExtraBold }

/// <summary>
/// A TrueType font in one or more weights. Characters that it lacks come from its <see cref="Fallbacks"/>, and
/// otherwise from any font of the system that has them.
/// </summary>
public sealed class TypefaceFont : Font
{
    [OutlivesRestart("fonts do not change")]
    static readonly ConcurrentDictionary<string, Lazy<TypefaceFont?>> fontsByName = [];

    readonly SKTypeface[] faces;                // by weight
    GlyphCache glyphCache;

    TypefaceFont(string name, SKTypeface[] faces)
    {
        Name = name;
        this.faces = faces;
        glyphCache = new(this);

        using var font = new SKFont(faces[0], 1);
        Ascent = -font.Metrics.Ascent;
        LineHeight = font.Spacing;
    }

    /// <summary>All fonts that have been loaded so far.</summary>
    public static IEnumerable<TypefaceFont> Loaded =>
        fontsByName.Values
            .Where(static font => font.IsValueCreated)
            .Select(static font => font.Value)
            .OfType<TypefaceFont>();

    public string Name { get; }
    public override float Ascent { get; }
    public override float LineHeight { get; }

    /// <summary>
    /// The names of the fonts that are searched, in order, for characters that this font lacks. They are loaded when
    /// one is needed; those that are not installed are passed over.
    /// </summary>
    public IReadOnlyList<string> Fallbacks { get; set; } = [];

    /// <summary>
    /// Returns a font of the engine's font folder or, by the name of its family, one that is installed on the system.
    /// Null if there is none. Safe to call on any thread.
    /// </summary>
    public static TypefaceFont? Find(string name) =>
        fontsByName.GetOrAdd(name, static name => new(() => Load(name))).Value;

    public override bool HasGlyph(char character) => true;

    public override Glyph GetGlyph(char character, FontWeight weight) => glyphCache.GetGlyph(character, weight);

    public override float GetKerning(in Glyph left, in Glyph right) => glyphCache.GetKerning(left, right);

    /// <summary>
    /// Replaces the glyphs that have been measured so far by those of the given characters in all weights. Safe to call
    /// on a worker thread, so that the first texts in another script do not hold up a frame.
    /// </summary>
    public void Prewarm(string characters)
    {
        var prewarmed = new GlyphCache(this);
        foreach (var weight in Enum.GetValues<FontWeight>())
        {
            foreach (char character in characters) prewarmed.GetGlyph(character, weight);
        }

        glyphCache = prewarmed;
    }

    /// <summary>
    /// Returns a typeface that has every character of a text: the font's own or that of a fallback. If none has
    /// all, returns the font's own. Safe to call on any thread.
    /// </summary>
    public SKTypeface GetFace(FontWeight weight, string text) =>
        FindFace(weight, text) ?? faces[(int)weight];

    /// <summary>Returns the typeface that draws a character, of another font if this one lacks it.</summary>
    internal SKTypeface GetFace(FontWeight weight, char character)
    {
        var preferred = faces[(int)weight];
        return FindFace(weight, character.ToString())
            ?? InstalledFonts.Find(character, preferred.FontStyle)
            ?? preferred;
    }

    /// <summary>
    /// Returns the first typeface with every character of a text, of this font and then of its fallbacks, or null.
    /// </summary>
    SKTypeface? FindFace(FontWeight weight, string text) =>
        Fallbacks.Select(Find).OfType<TypefaceFont>().Prepend(this)
            .Select(font => font.faces[(int)weight])
            .FirstOrDefault(face => !face.GetGlyphs(text).Contains((ushort)0));

    static TypefaceFont? Load(string name)
    {
        SKTypeface?[] faces = [.. Enum.GetValues<FontWeight>().Select(weight => LoadFace(name, weight))];
        var substitute = faces.FirstOrDefault(static face => face is not null);         // for the missing weights
        return substitute is null ? null : new(name, Array.ConvertAll(faces, face => face ?? substitute));
    }

    static SKTypeface? LoadFace(string name, FontWeight weight)
    {
        string file = Path.Combine(AppContext.BaseDirectory, "engine", "fonts", $"{name}-{weight}.ttf");
        if (File.Exists(file)) return SKTypeface.FromFile(file);

        const int MediumWeight = 500, WeightStep = 100;
        var style = new SKFontStyle(MediumWeight + (int)weight * WeightStep, 5, SKFontStyleSlant.Upright);
        var installed = SKFontManager.Default.MatchFamily(name, style);
        return installed?.FamilyName.Equals(name, StringComparison.OrdinalIgnoreCase) == true ? installed : null;
    }
}
