using System.Numerics;

namespace Engine;

public sealed partial class UIBatcher
{
    /// <param name="start">The left end of the baseline, in units.</param>
    internal void DrawLine(Label label, TextLayout text, in TextLine line, Vector2 start)
    {
        var origin = Snap(start);
        if (label.CardStyle is { } card)
        {
            DrawLetters(label, text, line, origin, GlyphLayer.Shadow, CardLetterStyle.ShadowDrop, CardLetterStyle.ShadowColour);
            DrawLetters(label, text, line, origin, GlyphLayer.Edge, CardLetterStyle.Thickness, card.SideColour);
            DrawLetters(label, text, line, origin, GlyphLayer.Edge, 0, card.EdgeColour);
        }
        DrawLetters(label, text, line, origin, GlyphLayer.Face, 0, label.Colour);
        for (int i = line.Start; i < line.End; i++)
        {
            var placed = text.Glyphs[i];
            if (IsHidden(label, placed)) return;
            if (label.IsUnderlined || placed.Character.Style.IsUnderlined) DrawUnderline(placed, origin, placed.Character.Style.Colour ?? label.Colour);
            if (placed.Character.Picture is { } picture) DrawInline(picture, text.Settings, placed, start);
        }
    }

    /// <summary>Letters that have not appeared yet; when pictures are prepared, they count already.</summary>
    bool IsHidden(Label label, in PlacedGlyph placed) => placed.Index >= label.VisibleCharacters && missing is null;

    /// <param name="drop">How far below the line, in sizes.</param>
    void DrawLetters(Label label, TextLayout text, in TextLine line, Vector2 origin, GlyphLayer cut, float drop, Colour colour)
    {
        for (int i = line.Start; i < line.End; i++)
        {
            var placed = text.Glyphs[i];
            if (IsHidden(label, placed)) return;
            if (placed.Character.Picture is not null) continue;
            var lowered = origin with { Y = origin.Y - MathF.Round(drop * placed.Size * Scale) };
            var own = cut == GlyphLayer.Face ? placed.Character.Style.Colour : null;
            DrawLetter(placed, lowered, own ?? colour, cut, label.CardStyle is null ? 0 : CardLetterStyle.GetTiltSteps(placed.Index));
        }
    }

    /// <summary>Small letters stand on quarters of a pixel, so that they are evenly spaced; large ones need not.</summary>
    void DrawLetter(in PlacedGlyph placed, Vector2 origin, Colour colour, GlyphLayer cut = GlyphLayer.Face, int turn = 0)
    {
        float pixels = placed.Size * Scale, places = pixels < 30 ? 4 : 1;
        float x = MathF.Round(placed.X * Scale * places) / places;
        int column = (int)MathF.Floor(x), rise = (int)MathF.Round(placed.Rise * Scale);
        var region = Find(new RasterKey(placed.Glyph.Face, placed.Glyph.Id, pixels, (int)((x - column) * 4), cut, turn));
        var corner = origin + new Vector2(column - region.OriginX, rise + region.OriginY - region.Height);
        AddQuad(region.Page, new(corner, new(region.Width, region.Height)), region.FullUvRect, colour);
    }

    void DrawUnderline(in PlacedGlyph placed, Vector2 origin, Colour colour)
    {
        float thickness = MathF.Max(1, MathF.Round(placed.Size * Scale * 0.06f)), x = MathF.Round(placed.X * Scale);
        AddFlat(new(origin.X + x, origin.Y - MathF.Round(placed.Size * Scale * 0.14f), MathF.Round((placed.X + placed.Advance) * Scale) - x, thickness), colour);
    }

    void DrawInline(InlinePicture picture, in FontSettings setting, in PlacedGlyph placed, Vector2 start)
    {
        var place = picture.GetBounds(placed.Advance, placed.Size);
        place = place with { X = start.X + placed.X, Y = start.Y + placed.Rise + place.Y };
        if (picture.Background is { } ground)
        {
            Draw(ground, place, Colour.White);
            place = new(place.BottomLeft + place.Size * (1 - InlinePicture.ScaleOnBackground) / 2, place.Size * InlinePicture.ScaleOnBackground);
        }
        Draw(picture.Picture, place, Colour.White, scale: place.Height / picture.Picture.Size.Y);
        if (picture.Caption.Length == 0) return;
        var caption = picture.LayOutCaption(setting, placed.Size);
        var origin = Snap(new Vector2(place.Centre.X - caption.Width / 2, place.Y + InlinePicture.CaptionBaseline * place.Height));
        foreach (var letter in caption.Glyphs) DrawLetter(letter, origin, InlinePicture.CaptionColour);
    }
}
