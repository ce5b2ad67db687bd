using System.Numerics;

namespace Engine;

/// <summary>The rectangle that an image occupies on an atlas page, in pixels from the page's top left.</summary>
/// <param name="Page">The texture that holds the image, or null for an empty image.</param>
/// <param name="OriginX">The x of the image's own origin, such as a glyph's pen position, within the rectangle.</param>
/// <param name="OriginY">The y of the image's own origin within the rectangle.</param>
/// <param name="HasOwnTexture">Whether the image is too large to share a page and has a texture to itself.</param>
readonly record struct AtlasRegion(
    Texture? Page, int X, int Y, int Width, int Height, int OriginX = 0, int OriginY = 0, bool HasOwnTexture = false)
{
    /// <summary>The UV coordinates of the bottom left and top right corner of the whole atlas region.</summary>
    public Vector4 FullUvRect => GetUvRect(0, 0, Width, Height);

    /// <summary>
    /// Converts a rectangle in pixels from the atlas region's top left to the UV coordinates of its bottom left and
    /// top right corner.
    /// </summary>
    public Vector4 GetUvRect(float left, float top, float right, float bottom)
    {
        if (Page is null) return default;

        float width = Page.Width, height = Page.Height;
        return new((X + left) / width, (Y + bottom) / height, (X + right) / width, (Y + top) / height);
    }
}
