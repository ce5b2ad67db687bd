using SkiaSharp;

namespace Engine;

/// <summary>A texture of the UI's texture atlas, which many images share, or one large image has to itself.</summary>
/// <param name="packer">Finds room for further images. A page without it is full.</param>
sealed class AtlasPage(Texture texture, ShelfPacker? packer = null)
{
    public Texture Texture => texture;

    /// <summary>
    /// When an image of the page was last added or looked up, as the number of a build of the UI's quads.
    /// </summary>
    public long LastUse { get; set; }

    public long PixelCount => (long)texture.Width * texture.Height;

    /// <summary>Allocates room for an image and gives its top left corner. Returns false if there is none.</summary>
    public bool TryPack(SKBitmap image, out int x, out int y)
    {
        (x, y) = (0, 0);
        return packer is not null && packer.TryPack(image.Width, image.Height, out x, out y);
    }
}
