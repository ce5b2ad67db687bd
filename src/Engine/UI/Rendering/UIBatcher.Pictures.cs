using System.Numerics;

namespace Engine;

public sealed partial class UIBatcher
{
    /// <param name="scale">Enlarges the corners of a picture with slices.</param>
    /// <param name="fill">The share that is seen, growing in the direction.</param>
    public void Draw(Picture picture, Rectangle units, Colour colour, Fit fit = Fit.Inside, float scale = 1, float fill = 1, FillDirection direction = default)
    {
        if (units.Width <= 0 || units.Height <= 0) return;
        var outer = clip;
        bool isDial = direction == FillDirection.Clockwise;
        if (fill < 1 && !isDial) ClipTo(Part(units, fill, direction));
        if (fit == Fit.Tile) DrawTiles(picture, units, colour);
        else if (picture.SliceBorders == default) DrawWhole(picture, units, fit, colour, isDial ? fill : 1);
        else DrawSliced(picture, units, scale, colour);
        clip = outer;
    }

    /// <summary>One colour all over.</summary>
    public void DrawSolid(Rectangle units, Colour colour) => AddFlat(Snap(units), colour);

    /// <param name="source">Lower left and upper right, in shares of the texture.</param>
    internal void DrawTexture(Texture texture, Rectangle units, Vector4 source, Colour colour) => AddQuad(texture, Snap(units), source, colour);

    void AddFlat(Rectangle place, Colour colour)
    {
        var white = Atlas.White;
        AddQuad(white.Page, place, white.GetUvRect(0.5f, 0.5f, 0.5f, 0.5f), colour);
    }

    void DrawWhole(Picture picture, Rectangle units, Fit fit, Colour colour, float sweep)
    {
        var stretch = units.Size / picture.Size;
        if (fit == Fit.Inside) stretch = new(MathF.Min(stretch.X, stretch.Y));
        if (fit == Fit.Cover) stretch = new(MathF.Max(stretch.X, stretch.Y));
        var pixels = WholePixels(picture.FullSize * stretch);
        var corner = units.Centre - stretch * (picture.Size / 2 + new Vector2(picture.Outset.Left, picture.Outset.Bottom));
        var region = Find(picture, pixels);
        AddQuad(region.Page, new(Snap(corner), pixels), region.FullUvRect, colour, sweep);
    }

    void DrawSliced(Picture picture, Rectangle units, float scale, Colour colour)
    {
        var (slice, outset) = (picture.SliceBorders, picture.Outset);
        if (slice.Left + slice.Right == 0) scale *= units.Width / picture.Size.X;
        if (slice.Top + slice.Bottom == 0) scale *= units.Height / picture.Size.Y;
        var place = Snap(new Rectangle(units.X - outset.Left * scale, units.Y - outset.Bottom * scale,
                                       units.Width + outset.TotalSize.X * scale, units.Height + outset.TotalSize.Y * scale));
        var region = Find(picture, WholePixels(picture.FullSize * scale));
        float pixels = scale * Scale;
        Span<float> fromX = stackalloc float[4], toX = stackalloc float[4], fromY = stackalloc float[4], toY = stackalloc float[4];
        SetEnds(slice.Left * pixels, slice.Right * pixels, region.Width, place.Width, fromX, toX);
        SetEnds(slice.Top * pixels, slice.Bottom * pixels, region.Height, place.Height, fromY, toY);
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                AddQuad(region.Page, Rectangle.FromCorners(new(place.X + toX[column], place.Top - toY[row + 1]), new(place.X + toX[column + 1], place.Top - toY[row])),
                    region.GetUvRect(fromX[column], fromY[row], fromX[column + 1], fromY[row + 1]), colour);
    }

    /// <summary>The ends keep their size; where there is no room for both, they are squeezed.</summary>
    static void SetEnds(float start, float end, float length, float room, Span<float> from, Span<float> to)
    {
        (start, end) = (MathF.Round(start), MathF.Round(end));
        float squeeze = MathF.Min(1, room / MathF.Max(start + end, 1));
        (from[1], from[2], from[3]) = (start, length - end, length);
        (to[1], to[2], to[3]) = (start * squeeze, room - end * squeeze, room);
    }

    void DrawTiles(Picture picture, Rectangle units, Colour colour)
    {
        ClipTo(units);
        var area = Snap(units);
        var region = Find(picture, WholePixels(picture.FullSize));
        for (float top = area.Top; top > area.Y; top -= region.Height)
            for (float left = area.X; left < area.Right; left += region.Width)
                AddQuad(region.Page, new(left, top - region.Height, region.Width, region.Height), region.FullUvRect, colour);
    }

    static Rectangle Part(Rectangle whole, float share, FillDirection direction) => direction switch
    {
        FillDirection.Right => whole with { Width = whole.Width * share },
        FillDirection.Left => whole with { X = whole.Right - whole.Width * share, Width = whole.Width * share },
        FillDirection.Up => whole with { Height = whole.Height * share },
        _ => whole with { Y = whole.Top - whole.Height * share, Height = whole.Height * share },
    };

    AtlasRegion Find(Picture picture, Vector2 pixels) => Find(new RasterKey(picture, (int)pixels.X, pixels.Y), pixels);

    /// <summary>Never nothing, however small the window is: tiles without a size would take for ever.</summary>
    Vector2 WholePixels(Vector2 units) => Vector2.Max(Vector2.Round(units * Scale), Vector2.One);
}
