using System.Numerics;

namespace Engine;

// Drawing pictures (whole, nine-sliced or tiled), textures and solid rectangles.
public sealed partial class UIBatcher
{
    /// <summary>Draws a picture into a rectangle, nine-sliced if the picture has slice borders.</summary>
    /// <param name="rectangle">The target, in the local units of the element being drawn.</param>
    /// <param name="scale">The factor by which nine-slice borders are scaled.</param>
    /// <param name="fill">The fraction of the picture that is shown, growing in <paramref name="direction"/>.</param>
    public void Draw(
        Picture picture,
        Rectangle rectangle,
        Colour colour,
        Fit fit = Fit.Inside,
        float scale = 1,
        float fill = 1,
        FillDirection direction = default)
    {
        if (rectangle.Width <= 0 || rectangle.Height <= 0) return;

        var outerClip = clip;
        bool isRadial = direction == FillDirection.Clockwise;
        if (fill < 1 && !isRadial) ClipTo(FilledPart(rectangle, fill, direction));

        if (fit == Fit.Tile) DrawTiled(picture, rectangle, colour);
        else if (picture.SliceBorders == default) DrawWhole(picture, rectangle, fit, colour, isRadial ? fill : 1);
        else DrawNineSlice(picture, rectangle, scale, colour);

        clip = outerClip;
    }

    /// <summary>Fills a rectangle, given in the element's local units, with one colour.</summary>
    public void DrawSolid(Rectangle rectangle, Colour colour) => AddSolidQuad(Snap(rectangle), colour);

    /// <summary>Stretches part of a texture over a rectangle given in the element's local units.</summary>
    /// <param name="uvRect">The texture coordinates of the bottom left and the top right corner.</param>
    internal void DrawTexture(Texture texture, Rectangle rectangle, Vector4 uvRect, Colour colour) =>
        AddQuad(texture, Snap(rectangle), uvRect, colour);

    void AddSolidQuad(Rectangle pixels, Colour colour)
    {
        var white = Atlas.White;
        AddQuad(white.Texture, pixels, white.GetUvRect(0.5f, 0.5f, 0.5f, 0.5f), colour);
    }

    void DrawWhole(Picture picture, Rectangle rectangle, Fit fit, Colour colour, float radialFill)
    {
        var scale = rectangle.Size / picture.Size;
        if (fit == Fit.Inside) scale = new(MathF.Min(scale.X, scale.Y));
        if (fit == Fit.Cover) scale = new(MathF.Max(scale.X, scale.Y));

        var outset = new Vector2(picture.Outset.Left, picture.Outset.Bottom);
        var bottomLeft = rectangle.Centre - scale * (picture.Size / 2 + outset);
        var pixelSize = ToPixelSize(picture.FullSize * scale, Scale);
        var region = GetStretchedRegion(picture, picture.FullSize * scale);
        AddQuad(region.Texture, new(Snap(bottomLeft), pixelSize), region.FullUvRect, colour, radialFill);
    }

    void DrawNineSlice(Picture picture, Rectangle rectangle, float scale, Colour colour)
    {
        var borders = picture.SliceBorders;
        if (borders.TotalSize.X == 0) scale *= rectangle.Width / picture.Size.X;
        if (borders.TotalSize.Y == 0) scale *= rectangle.Height / picture.Size.Y;

        var outset = picture.Outset;
        var target = Snap(new Rectangle(
            rectangle.X - outset.Left * scale,
            rectangle.Y - outset.Bottom * scale,
            rectangle.Width + outset.TotalSize.X * scale,
            rectangle.Height + outset.TotalSize.Y * scale));
        var region = GetRegion(GetKey(picture, picture.FullSize * scale, Scale));

        // The four cuts on each axis, in pixels from the top left.
        Span<float> sourceX = stackalloc float[4], targetX = stackalloc float[4];
        Span<float> sourceY = stackalloc float[4], targetY = stackalloc float[4];
        borders *= scale * Scale;
        ComputeCuts(borders.Left, borders.Right, region.Width, target.Width, sourceX, targetX);
        ComputeCuts(borders.Top, borders.Bottom, region.Height, target.Height, sourceY, targetY);

        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                var bottomLeft = new Vector2(target.X + targetX[column], target.Top - targetY[row + 1]);
                var topRight = new Vector2(target.X + targetX[column + 1], target.Top - targetY[row]);
                var uvRect = region.GetUvRect(sourceX[column], sourceY[row], sourceX[column + 1], sourceY[row + 1]);
                AddQuad(region.Texture, Rectangle.FromCorners(bottomLeft, topRight), uvRect, colour);
            }
        }
    }

    /// <summary>
    /// Computes where one axis of a nine-slice is cut, in the source and in the target. The borders keep their size,
    /// and shrink only if the target is too small for both.
    /// </summary>
    static void ComputeCuts(
        float startBorder, float endBorder, float sourceLength, float targetLength,
        Span<float> sourceCuts, Span<float> targetCuts)
    {
        startBorder = MathF.Round(startBorder);
        endBorder = MathF.Round(endBorder);
        float shrink = MathF.Min(1, targetLength / MathF.Max(startBorder + endBorder, 1));

        sourceCuts[1] = startBorder;
        sourceCuts[2] = sourceLength - endBorder;
        sourceCuts[3] = sourceLength;

        targetCuts[1] = startBorder * shrink;
        targetCuts[2] = targetLength - endBorder * shrink;
        targetCuts[3] = targetLength;
    }

    void DrawTiled(Picture picture, Rectangle rectangle, Colour colour)
    {
        ClipTo(rectangle);
        var area = Snap(rectangle);
        var region = GetRegion(GetKey(picture, picture.FullSize, Scale));

        for (float top = area.Top; top > area.Y; top -= region.Height)
        {
            for (float left = area.X; left < area.Right; left += region.Width)
            {
                var tile = new Rectangle(left, top - region.Height, region.Width, region.Height);
                AddQuad(region.Texture, tile, region.FullUvRect, colour);
            }
        }
    }

    static Rectangle FilledPart(Rectangle whole, float fill, FillDirection direction) => direction switch
    {
        FillDirection.Right => whole with { Width = whole.Width * fill },
        FillDirection.Left => whole with { X = whole.Right - whole.Width * fill, Width = whole.Width * fill },
        FillDirection.Up => whole with { Height = whole.Height * fill },
        _ => whole with { Y = whole.Top - whole.Height * fill, Height = whole.Height * fill },
    };
}
