using System.Numerics;

namespace Engine;

public sealed partial class Painter
{
    /// <param name="start">The left end of the baseline, in units.</param>
    internal void DrawLine(Label label, TextLayout text, in TextLine line, Vector2 start)
    {
        var origin = Snap(start);
        if (label.Card is { } card)
        {
            DrawLetters(label, text, line, origin, Cut.Shadow, LetterCard.ShadowDrop, LetterCard.ShadowColour);
            DrawLetters(label, text, line, origin, Cut.Edge, LetterCard.Thickness, card.Under);
            DrawLetters(label, text, line, origin, Cut.Edge, 0, card.Edge);
        }
        DrawLetters(label, text, line, origin, Cut.Face, 0, label.Colour);
        for (int i = line.Start; i < line.End; i++)
        {
            var placed = text.Symbols[i];
            if (IsHidden(label, placed)) return;
            if (label.IsUnderlined || placed.Symbol.Style.IsUnderlined) DrawUnderline(placed, origin, placed.Symbol.Style.Colour ?? label.Colour);
            if (placed.Symbol.Picture is { } picture) DrawInline(picture, text.Setting, placed, start);
        }
    }

    /// <summary>Letters that have not appeared yet; when pictures are prepared, they count already.</summary>
    bool IsHidden(Label label, in PlacedSymbol placed) => placed.Number >= label.VisibleCharacters && missing is null;

    /// <param name="drop">How far below the line, in sizes.</param>
    void DrawLetters(Label label, TextLayout text, in TextLine line, Vector2 origin, Cut cut, float drop, Colour colour)
    {
        for (int i = line.Start; i < line.End; i++)
        {
            var placed = text.Symbols[i];
            if (IsHidden(label, placed)) return;
            if (placed.Symbol.Picture is not null) continue;
            var lowered = origin with { Y = origin.Y - MathF.Round(drop * placed.Size * Scale) };
            var own = cut == Cut.Face ? placed.Symbol.Style.Colour : null;
            DrawLetter(placed, lowered, own ?? colour, cut, label.Card is null ? 0 : LetterCard.TurnOf(placed.Number));
        }
    }

    /// <summary>Small letters stand on quarters of a pixel, so that they are evenly spaced; large ones need not.</summary>
    void DrawLetter(in PlacedSymbol placed, Vector2 origin, Colour colour, Cut cut = Cut.Face, int turn = 0)
    {
        float pixels = placed.Size * Scale, places = pixels < 30 ? 4 : 1;
        float x = MathF.Round(placed.X * Scale * places) / places;
        int column = (int)MathF.Floor(x), rise = (int)MathF.Round(placed.Rise * Scale);
        var region = Find(new PaintKey(placed.Glyph.Face, placed.Glyph.Id, pixels, (int)((x - column) * 4), cut, turn));
        var corner = origin + new Vector2(column - region.OriginX, rise + region.OriginY - region.Height);
        Add(region.Page, new(corner, new(region.Width, region.Height)), region.All, colour);
    }

    void DrawUnderline(in PlacedSymbol placed, Vector2 origin, Colour colour)
    {
        float thickness = MathF.Max(1, MathF.Round(placed.Size * Scale * 0.06f)), x = MathF.Round(placed.X * Scale);
        AddFlat(new(origin.X + x, origin.Y - MathF.Round(placed.Size * Scale * 0.14f), MathF.Round((placed.X + placed.Advance) * Scale) - x, thickness), colour);
    }

    void DrawInline(InlinePicture picture, in Typesetting setting, in PlacedSymbol placed, Vector2 start)
    {
        var place = picture.Place(placed.Advance, placed.Size);
        place = place with { X = start.X + placed.X, Y = start.Y + placed.Rise + place.Y };
        if (picture.Ground is { } ground)
        {
            Draw(ground, place, Colour.White);
            place = new(place.Corner + place.Size * (1 - InlinePicture.ShareOfGround) / 2, place.Size * InlinePicture.ShareOfGround);
        }
        Draw(picture.Picture, place, Colour.White, scale: place.Height / picture.Picture.Size.Y);
        if (picture.Caption.Length == 0) return;
        var caption = picture.SetCaption(setting, placed.Size);
        var origin = Snap(new Vector2(place.Centre.X - caption.Width / 2, place.Y + InlinePicture.CaptionRise * place.Height));
        foreach (var letter in caption.Symbols) DrawLetter(letter, origin, InlinePicture.CaptionColour);
    }
}
