using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Finds texts of the large UI that are too small to read from a sofa, or on a handheld's screen.</summary>
sealed class SizeCheck : IScreenCheck
{
    const float MinCapHeight = 20;          // pixels, on a screen that is 1080 pixels high

    public IEnumerable<string> FindFaults(GameHost game, SimulatedGamepad gamepad)
    {
        if (!SettingID.UpscaleUI.GetValue(false)) yield break;

        foreach (var shown in ShownElement.FindAll())
        {
            if (shown.Element is not Label label) continue;

            float height = GetCapHeight(label) * shown.PixelsPerUnit * 1080 / Screen.Size.Y;
            if (height < MinCapHeight && !IsGrowing(game, shown))
                yield return $"'{label.ShownText}' has capitals of only {height:0.0} pixels";
        }
    }

    /// <summary>Returns whether a text is still on its way to its full size.</summary>
    static bool IsGrowing(GameHost game, ShownElement text)
    {
        game.Play(game.FrameSeconds);
        return ShownElement.MeasureUnit(text.Element) > text.PixelsPerUnit;
    }

    /// <summary>
    /// Returns the height of a label's smallest capitals in its own units, with those on the glyphs of keys.
    /// </summary>
    static float GetCapHeight(Label label)
    {
        var layout = label.ShownLayout;
        float size = layout.Glyphs
            .Where(static glyph => glyph.Character is { Char: > ' ', Style.IsSuperscript: false })
            .Select(GetLetterSize)
            .DefaultIfEmpty(float.PositiveInfinity)
            .Min();

        // The size of the display font is the height of its capitals.
        return layout.Settings.Font is DisplayFont ? size : size * BodyFont.CapHeight;
    }

    static float GetLetterSize(PlacedGlyph glyph) => glyph.Character.Picture switch
    {
        null => glyph.Size,
        { Caption.Length: > 0 } => InlinePicture.GetCaptionSize(glyph.Size),
        _ => float.PositiveInfinity,
    };
}
