using System.Numerics;

namespace Engine;

public sealed partial class Painter
{
    /// <param name="scale">Enlarges the corners of a picture with slices.</param>
    internal void Draw(Picture picture, Rectangle units, Fit fit, float scale, Colour colour)
    {
        if (picture.Slice == default) DrawWhole(picture, units, fit, colour);
        else DrawSliced(picture, units, scale, colour);
    }

    /// <summary>One colour all over, in the element's own pixels.</summary>
    internal void AddFlat(Rectangle place, Colour colour)
    {
        var white = Atlas.White;
        Add(white.Page, place, white.Source(1, 1, 2, 2), colour);
    }

    void DrawWhole(Picture picture, Rectangle units, Fit fit, Colour colour)
    {
        var stretch = units.Size / picture.Size;
        if (fit == Fit.Inside) stretch = new(MathF.Min(stretch.X, stretch.Y));
        if (fit == Fit.Cover) stretch = new(MathF.Max(stretch.X, stretch.Y));
        var corner = units.Centre - stretch * (picture.Size / 2 + new Vector2(picture.Outset.Left, picture.Outset.Bottom));
        var place = Snap(new Rectangle(corner, picture.Full * stretch));
        var region = Find(picture, Vector2.Max(Vector2.Round(place.Size), Vector2.One));
        Add(region.Page, place, region.All, colour);
    }

    void DrawSliced(Picture picture, Rectangle units, float scale, Colour colour)
    {
        var (slice, outset) = (picture.Slice, picture.Outset);
        if (slice.Left + slice.Right == 0) scale *= units.Width / picture.Size.X;
        if (slice.Top + slice.Bottom == 0) scale *= units.Height / picture.Size.Y;
        var place = Snap(new Rectangle(units.X - outset.Left * scale, units.Y - outset.Bottom * scale,
                             units.Width + outset.Sum.X * scale, units.Height + outset.Sum.Y * scale));
        var region = Find(picture, Vector2.Round(picture.Full * scale * Scale));
        Span<float> fromX = [0, MathF.Round(slice.Left * scale * Scale), region.Width - MathF.Round(slice.Right * scale * Scale), region.Width];
        Span<float> fromY = [0, MathF.Round(slice.Top * scale * Scale), region.Height - MathF.Round(slice.Bottom * scale * Scale), region.Height];
        Span<float> toX = [place.X, place.X + fromX[1], place.Right - (region.Width - fromX[2]), place.Right];
        Span<float> toY = [place.Top, place.Top - fromY[1], place.Y + (region.Height - fromY[2]), place.Y];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                Add(region.Page, Rectangle.Between(new(toX[column], toY[row + 1]), new(toX[column + 1], toY[row])),
                    region.Source(fromX[column], fromY[row], fromX[column + 1], fromY[row + 1]), colour);
    }

    static Region Find(Picture picture, Vector2 pixels)
    {
        var key = new PaintKey(picture, (int)pixels.X, pixels.Y);
        if (Atlas.Find(key, out var known)) return known;
        using var painted = picture.Paint((int)pixels.X, (int)pixels.Y);
        return Atlas.Add(key, painted);
    }
}
