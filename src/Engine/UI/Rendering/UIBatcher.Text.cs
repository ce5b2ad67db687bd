using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

// Drawing laid-out text: glyphs, underlines and inline pictures.
public sealed partial class UIBatcher
{
    // The laid-out names on key icons, so that drawing a button prompt allocates nothing.
    readonly Dictionary<(InlinePicture, FontSettings, float Size), TextLayout> captionCache = [];

    // Below this font size in pixels, glyphs need subpixel positioning to look evenly spaced.
    const float SubpixelFontSizeLimit = 30;

    // In multiples of the font size.
    const float UnderlineThickness = 0.06f, UnderlineDrop = 0.14f;

    /// <summary>Begins a text. Returns the position of its first quad, for <see cref="EndText"/>.</summary>
    internal int BeginText()
    {
        lacksImage = false;
        return quads.Count;
    }

    /// <summary>
    /// Ends a text, and hides it while one of its glyphs is still being rasterized, so that no word has holes.
    /// </summary>
    internal void EndText(int firstQuad)
    {
        if (!lacksImage) return;
        foreach (ref var quad in CollectionsMarshal.AsSpan(quads)[firstQuad..]) quad = quad with { Colour = default };
    }

    /// <summary>Draws one line of a label's laid-out text.</summary>
    /// <param name="start">The left end of the baseline, in the label's local units.</param>
    internal void DrawTextLine(Label label, TextLayout text, in TextLine line, Vector2 start)
    {
        var origin = Snap(start);
        if (label.CardStyle is { } card) DrawCardLayers(label, text, line, origin, card);
        DrawGlyphs(label, text, line, origin, GlyphLayer.Face, 0, label.Colour);

        for (int i = line.Start; i < line.End; i++)
        {
            var placed = text.Glyphs[i];
            if (!IsRevealed(label, placed)) return;

            var style = placed.Character.Style;
            if (label.IsUnderlined || style.IsUnderlined) DrawUnderline(placed, origin, style.Colour ?? label.Colour);
            if (placed.Character.Picture is { } picture) DrawInlinePicture(picture, text.Settings, placed, start);
        }
    }

    /// <summary>
    /// Whether a label's typewriter effect has revealed a glyph. During preloading every glyph counts as revealed.
    /// </summary>
    bool IsRevealed(Label label, in PlacedGlyph placed) => placed.Index < label.VisibleCharacters || IsCollecting;

    /// <summary>Draws the shadow, side and outline that make a line of text look cut out of card.</summary>
    void DrawCardLayers(Label label, TextLayout text, in TextLine line, Vector2 origin, CardLetterStyle card)
    {
        var shadowColour = CardLetterStyle.ShadowColour;
        DrawGlyphs(label, text, line, origin, GlyphLayer.Shadow, CardLetterStyle.ShadowDrop, shadowColour);
        DrawGlyphs(label, text, line, origin, GlyphLayer.Edge, CardLetterStyle.Thickness, card.SideColour);
        DrawGlyphs(label, text, line, origin, GlyphLayer.Edge, 0, card.EdgeColour);
    }

    /// <summary>Draws one layer (fill, outline or shadow) of all visible glyphs in a line of text.</summary>
    /// <param name="drop">How far the layer is shifted down, in multiples of the font size.</param>
    void DrawGlyphs(
        Label label, TextLayout text, in TextLine line, Vector2 origin, GlyphLayer layer, float drop, Colour colour)
    {
        for (int i = line.Start; i < line.End; i++)
        {
            var placed = text.Glyphs[i];
            if (!IsRevealed(label, placed)) return;
            if (placed.Character.Picture is not null) continue;

            var layerOrigin = origin with { Y = origin.Y - MathF.Round(drop * placed.Size * Scale) };
            var styleColour = layer == GlyphLayer.Face ? placed.Character.Style.Colour : null;
            int tilt = label.CardStyle is null ? 0 : CardLetterStyle.GetTiltSteps(placed.Index);
            DrawGlyph(placed, layerOrigin, styleColour ?? colour, layer, tilt);
        }
    }

    void DrawGlyph(in PlacedGlyph placed, Vector2 origin, Colour colour, GlyphLayer layer, int tilt)
    {
        float fontSize = placed.Size * Scale;
        float stepsPerPixel = fontSize < SubpixelFontSizeLimit ? RasterKey.SubpixelSteps : 1;
        float x = MathF.Round(placed.X * Scale * stepsPerPixel) / stepsPerPixel;
        int wholeX = (int)MathF.Floor(x);
        int subpixelOffset = (int)((x - wholeX) * RasterKey.SubpixelSteps);
        int rise = (int)MathF.Round(placed.Rise * Scale);

        var key = new RasterKey(placed.Glyph.Face, placed.Glyph.Id, fontSize, subpixelOffset, layer, tilt);
        var region = GetGlyphRegion(key);
        var bottomLeft = origin + new Vector2(wholeX - region.OriginX, rise + region.OriginY - region.Height);
        AddQuad(region.Texture, new(bottomLeft, new(region.Width, region.Height)), region.FullUvRect, colour);
    }

    void DrawUnderline(in PlacedGlyph placed, Vector2 origin, Colour colour)
    {
        float fontSize = placed.Size * Scale;
        float thickness = MathF.Max(1, MathF.Round(fontSize * UnderlineThickness));
        float drop = MathF.Round(fontSize * UnderlineDrop);
        float left = MathF.Round(placed.X * Scale);
        float right = MathF.Round((placed.X + placed.Advance) * Scale);
        AddSolidQuad(new(origin.X + left, origin.Y - drop, right - left, thickness), colour);
    }

    void DrawInlinePicture(InlinePicture inline, in FontSettings settings, in PlacedGlyph placed, Vector2 start)
    {
        var bounds = InlinePicture.GetBounds(placed.Advance, placed.Size);
        bounds = bounds with { X = start.X + placed.X, Y = start.Y + placed.Rise + bounds.Y };

        if (inline.Background is { } background)
        {
            Draw(background, bounds, Colour.White);
            var inset = bounds.Size * (1 - InlinePicture.ScaleOnBackground) / 2;
            bounds = new(bounds.BottomLeft + inset, bounds.Size * InlinePicture.ScaleOnBackground);
        }
        Draw(inline.Picture, bounds, Colour.White, scale: bounds.Height / inline.Picture.Size.Y);
        if (inline.Caption.Length == 0) return;

        var key = (inline, settings, placed.Size);
        if (!captionCache.TryGetValue(key, out var caption))
            captionCache[key] = caption = inline.LayOutCaption(settings, placed.Size);

        float baseline = bounds.Y + InlinePicture.CaptionBaseline * bounds.Height;
        var origin = Snap(new Vector2(bounds.Centre.X - caption.Width / 2, baseline));
        for (int i = 0; i < caption.Glyphs.Count; i++)
            DrawGlyph(caption.Glyphs[i], origin, InlinePicture.CaptionColour, GlyphLayer.Face, tilt: 0);
    }
}
