using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The display alphabet, cut with scissors: for titles on the screen and signs in the world, never for running text.
/// Small letters are small capitals. The drawing explains how its characters are measured and spaced. As a font its size is
/// the height of a capital.
/// </summary>
public sealed class DisplayFont : Font
{
    const float UsualGap = 6, WordGap = 44, Height = 100;
    static readonly Lazy<DisplayFont> instance = new(() =>
        new(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "pictures", "kit", "lettering.svg"))));

    sealed record Character(SKPath Outline, float Width, char Like, Dictionary<char, float> Gaps);

    readonly Dictionary<char, Character> characters = [];

    /// <param name="drawing">The text of an SVG file.</param>
    public DisplayFont(string drawing)
    {
        foreach (var path in XElement.Parse(drawing).Elements().Where(element => element.Name.LocalName == "path")) Read(path);
    }

    /// <summary>The one alphabet of the game; can be used on any thread.</summary>
    public static DisplayFont Instance => instance.Value;

    public override float Ascent => 1.25f;
    public override float LineHeight => 1.5f;

    /// <summary>False when a character is missing: then the whole line has to be set in the body font.</summary>
    public bool HasAllGlyphs(string text) => text.All(HasGlyph);

    public override bool HasGlyph(char letter) => letter is ' ' or '\'' or '\n' or RichText.SoftHyphen || characters.ContainsKey(letter);

    public override Glyph GetGlyph(char letter, FontWeight weight) => letter switch
    {
        ' ' or '\n' => new(this, ' ', WordGap / Height),
        '\'' => GetGlyph('’', weight),
        _ => new(this, letter, characters[letter].Width / Height),
    };

    public override float GetKerning(in Glyph left, in Glyph right) => left.Id == ' ' || right.Id == ' ' ? 0 : GapBetween((char)left.Id, (char)right.Id) / Height;

    /// <summary>The letters of a line from x = 0 on; capitals are 100 high and stand on y = 0, y points down.</summary>
    /// <param name="stray">How far the hand turns (degrees) and lifts each letter; 0 sets them straight.</param>
    public List<SKPath> CreateOutlines(string text, float stray, out float width)
    {
        text = text.Replace('\'', '’');
        var hand = new Random(text.Length);
        var letters = new List<SKPath>(text.Length);
        float x = width = 0;
        for (int i = 0; i < text.Length; i++)
        {
            if (text[i] == ' ') { x += WordGap; continue; }
            var character = characters[text[i]];
            var letter = new SKPath(character.Outline);
            letter.Transform(SKMatrix.CreateRotationDegrees(Stray(), character.Width / 2, 50).PostConcat(SKMatrix.CreateTranslation(x, Stray() - 100)));
            letters.Add(letter);
            width = x + character.Width;
            x = width + (i + 1 < text.Length && text[i + 1] != ' ' ? GapBetween(text[i], text[i + 1]) : 0);
        }
        return letters;

        float Stray() => (hand.NextSingle() * 2 - 1) * stray;
    }

    internal SKPath? CreateGlyphOutline(char letter, float pixels)
    {
        if (letter == ' ') return null;
        var outline = new SKPath(characters[letter].Outline);
        outline.Transform(SKMatrix.CreateTranslation(0, -Height).PostConcat(SKMatrix.CreateScale(pixels / Height, pixels / Height)));
        return outline;
    }

    float GapBetween(char left, char right) => characters[left].Gaps.GetValueOrDefault(characters[right].Like, UsualGap);

    void Read(XElement path)
    {
        char letter = Read("id")[0], like = Read("data-like") is [var other] ? other : letter;
        var outline = SKPath.ParseSvgPathData(Read("d"));
        outline.FillType = SKPathFillType.EvenOdd;
        _ = outline.Bounds;                 // worked out now, so that threads can share it
        characters[letter] = new(outline, Number(Read("data-w")), like, like == letter ? ReadGaps(Read("data-gap")) : characters[like].Gaps);

        string Read(string name) => (string?)path.Attribute(name) ?? "";
    }

    /// <summary>"-6:VW 2:xyz": a V or W stands 6 closer than the letter ends, x, y and z 2 after it.</summary>
    static Dictionary<char, float> ReadGaps(string text)
    {
        var gaps = new Dictionary<char, float>();
        foreach (string group in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            int colon = group.IndexOf(':');
            foreach (char next in group.AsSpan(colon + 1)) gaps[next] = Number(group[..colon]);
        }
        return gaps;
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
