using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The scissor-cut font for titles and for signs in the world, loaded from the paths of an SVG file. Its font size is
/// the height of a capital, and its lower case is small capitals. A character that it lacks is drawn as a box. Safe to
/// use on any thread.
/// </summary>
public sealed class DisplayFont : Font
{
    // In the units of the SVG file.
    const float CapHeight = 100, DefaultGap = 6, SpaceWidth = 44;

    static readonly Lazy<DisplayFont> instance = new(static () => new(SvgFile.ReadElements("kit/lettering")));

    static readonly Letter box =
        new(ParseOutline("M0 0H60V100H0ZM8 8V92H52V8Z"), Width: 60, KerningClass: '\0', Gaps: []);

    readonly Dictionary<char, Letter> letters = [];

    /// <param name="svg">An SVG picture with one path for each character.</param>
    public DisplayFont(XElement svg)
    {
        var paths = svg.Elements().Where(static element => element.Name.LocalName == "path");
        foreach (var path in paths) AddLetter(path);
    }

    /// <summary>The game's display font, loaded on first use.</summary>
    public static DisplayFont Instance => instance.Value;

    public override float Ascent => 1.25f;
    public override float LineHeight => 1.5f;

    /// <summary>Returns whether the display font has a glyph for every character of a text.</summary>
    public bool HasAllGlyphs(string text) => text.All(HasGlyph);

    public override bool HasGlyph(char character) =>
        Simplify(character) is ' ' or RichText.SoftHyphen || letters.ContainsKey(Simplify(character));

    public override Glyph GetGlyph(char character, FontWeight weight)
    {
        character = Simplify(character);
        float width = character == ' ' ? SpaceWidth : GetLetter(character).Width;
        return new(this, character, width / CapHeight);
    }

    public override float GetKerning(in Glyph left, in Glyph right) =>
        left.Id == ' ' || right.Id == ' ' ? 0 : GetGap((char)left.Id, (char)right.Id) / CapHeight;

    /// <summary>
    /// Lays out one line of text as vector outlines, one for each letter. The line starts at x = 0 on the baseline
    /// y = 0; y points down and capitals are 100 high.
    /// </summary>
    /// <param name="jitter">The largest random rotation (degrees) and vertical offset of a letter.</param>
    /// <param name="width">The width of the line without trailing spaces.</param>
    public List<SKPath> CreateOutlines(string text, float jitter, out float width)
    {
        text = string.Concat(text.Where(static letter => letter != RichText.SoftHyphen).Select(Simplify));
        var random = new Random(text.Length);           // a text looks the same every time
        var outlines = new List<SKPath>(text.Length);
        float x = 0;
        width = 0;
        for (int i = 0; i < text.Length; i++)
        {
            if (text[i] == ' ')
            {
                x += SpaceWidth;
                continue;
            }

            var letter = GetLetter(text[i]);
            var rotation = SKMatrix.CreateRotationDegrees(NextJitter(), letter.Width / 2, CapHeight / 2);
            var translation = SKMatrix.CreateTranslation(x, NextJitter() - CapHeight);
            var outline = new SKPath(letter.Outline);
            outline.Transform(rotation.PostConcat(translation));
            outlines.Add(outline);

            width = x + letter.Width;
            bool isFollowedByLetter = i + 1 < text.Length && text[i + 1] != ' ';
            x = width + (isFollowedByLetter ? GetGap(text[i], text[i + 1]) : 0);
        }

        return outlines;

        float NextJitter() => (random.NextSingle() * 2 - 1) * jitter;
    }

    /// <summary>
    /// Returns a character's outline at a font size in pixels, standing on the origin; null for a space.
    /// </summary>
    internal SKPath? CreateGlyphOutline(char character, float pixels)
    {
        if (character == ' ') return null;

        float scale = pixels / CapHeight;
        var outline = new SKPath(GetLetter(character).Outline);
        outline.Transform(SKMatrix.CreateTranslation(0, -CapHeight).PostConcat(SKMatrix.CreateScale(scale, scale)));
        return outline;
    }

    /// <summary>Replaces a straight apostrophe by a curly one, and any white space by a plain space.</summary>
    static char Simplify(char character) =>
        character == '\'' ? '’' : char.IsWhiteSpace(character) ? ' ' : character;

    Letter GetLetter(char character) => letters.GetValueOrDefault(character, box);

    float GetGap(char left, char right) =>
        GetLetter(left).Gaps.GetValueOrDefault(GetLetter(right).KerningClass, DefaultGap);

    void AddLetter(XElement path)
    {
        char character = Attribute("id")[0];
        char kerningClass = Attribute("data-like") is [var other] ? other : character;
        var gaps = kerningClass == character ? ParseGaps(Attribute("data-gap")) : letters[kerningClass].Gaps;

        letters[character] =
            new(ParseOutline(Attribute("d")), ParseNumber(Attribute("data-w")), kerningClass, gaps);

        string Attribute(string name) => (string?)path.Attribute(name) ?? "";
    }

    static SKPath ParseOutline(string pathData)
    {
        var outline = SKPath.ParseSvgPathData(pathData);
        outline.FillType = SKPathFillType.EvenOdd;
        _ = outline.Bounds;                 // computed lazily, which would be a race between threads
        return outline;
    }

    /// <summary>
    /// Parses a letter's kerning table: "-6:VW 2:xyz" is a gap of -6 before V and W, 2 before x, y and z.
    /// </summary>
    static Dictionary<char, float> ParseGaps(string text)
    {
        var gaps = new Dictionary<char, float>();
        foreach (string group in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            int colon = group.IndexOf(':');
            foreach (char next in group.AsSpan(colon + 1)) gaps[next] = ParseNumber(group[..colon]);
        }

        return gaps;
    }

    static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>The outline and spacing of one character of the display font.</summary>
    /// <param name="KerningClass">The character that it is kerned like, such as A for Ä; otherwise itself.</param>
    /// <param name="Gaps">The gap after the character, by the kerning class of the next one.</param>
    sealed record Letter(SKPath Outline, float Width, char KerningClass, Dictionary<char, float> Gaps);
}
