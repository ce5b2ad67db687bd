using System.Numerics;

namespace Engine;

/// <summary>The rectangle that an image occupies on an atlas page, in pixels from the page's top left.</summary>
/// <param name="Page">The page that holds the image, or null for an empty image.</param>
/// <param name="OriginX">The x of the image's own origin, such as a glyph's pen position, within the rectangle.</param>
/// <param name="OriginY">The y of the image's own origin within the rectangle.</param>
readonly record struct AtlasRegion(
    AtlasPage? Page, int X, int Y, int Width, int Height, int OriginX = 0, int OriginY = 0)
{
    /// <summary>The texture of the atlas region's page, or null for an empty image.</summary>
    public Texture? Texture => Page?.Texture;

    /// <summary>The UV coordinates of the bottom left and top right corner of the whole atlas region.</summary>
    public Vector4 FullUvRect => GetUvRect(0, 0, Width, Height);

    /// <summary>
    /// Converts a rectangle in pixels from the atlas region's top left to the UV coordinates of its bottom left and
    /// top right corner.
    /// </summary>
    public Vector4 GetUvRect(float left, float top, float right, float bottom)
    {
        if (Texture is null) return default;

        float width = Texture.Width, height = Texture.Height;
        return new((X + left) / width, (Y + bottom) / height, (X + right) / width, (Y + top) / height);
    }
}
