using SkiaSharp;

namespace Engine;

/// <summary>Finds an installed font for a character that none of the game's fonts has.</summary>
static class InstalledFonts
{
    const string FontsStay = "fonts do not change";

    [OutlivesRestart(FontsStay)]
    static readonly Lazy<SKTypeface[]> families = new(static () =>
    [
        .. SKFontManager.Default.FontFamilies.Select(SKFontManager.Default.MatchFamily).OfType<SKTypeface>(),
    ]);

    // Asked first, so that a text is in one font as far as possible.
    [OutlivesRestart(FontsStay)] static SKTypeface? lastFound;

    /// <summary>
    /// Returns a typeface that can draw a character, in a weight near the given one, or null if there is none. Safe to
    /// call on any thread.
    /// </summary>
    public static SKTypeface? Find(char character, SKFontStyle style) =>
        SKFontManager.Default.MatchCharacter(null, style, null, character) ?? Search(character, style);

    /// <summary>Asks every family for a character, because the font manager for Linux does not.</summary>
    static SKTypeface? Search(char character, SKFontStyle style)
    {
        var regular = lastFound;
        if (!CanDraw(regular, character)) regular = Array.Find(families.Value, face => CanDraw(face, character));
        if (regular is null) return null;

        lastFound = regular;
        var styled = SKFontManager.Default.MatchFamily(regular.FamilyName, style);
        return CanDraw(styled, character) ? styled : regular;
    }

    /// <summary>Returns whether a typeface has an outline for a character. Colour fonts have bitmaps instead.</summary>
    static bool CanDraw(SKTypeface? face, char character)
    {
        ushort glyph = face?.GetGlyphs([character])[0] ?? 0;
        if (glyph == 0) return false;

        using var outline = Font.CreateOutline(face!, glyph, pixels: 1);
        return outline is not null;
    }
}
