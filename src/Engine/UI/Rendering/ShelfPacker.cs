namespace Engine;

/// <summary>
/// A shelf packer: allocates rectangles on an atlas page by putting those of similar height side by side in rows.
/// </summary>
sealed class ShelfPacker(int pageWidth, int pageHeight)
{
    readonly List<(int Y, int Height, int UsedWidth)> shelves = [];
    int usedHeight;                         // of all rows together

    /// <summary>
    /// Allocates a rectangle on a texture atlas page and gives its top left corner. Returns false if there is no room.
    /// </summary>
    public bool TryPack(int width, int height, out int x, out int y)
    {
        int index = FindShelf(width, height);
        if (index < 0) index = AddShelf(width, height);
        if (index < 0)
        {
            (x, y) = (0, 0);
            return false;
        }

        var shelf = shelves[index];
        (x, y) = (shelf.UsedWidth, shelf.Y);
        shelves[index] = shelf with { UsedWidth = shelf.UsedWidth + width };
        return true;
    }

    int FindShelf(int width, int height)
    {
        float maxHeight = height * 1.25f + 2;       // a taller shelf would waste too much space
        return shelves.FindIndex(
            shelf => shelf.Height >= height && shelf.Height <= maxHeight && shelf.UsedWidth + width <= pageWidth);
    }

    int AddShelf(int width, int height)
    {
        // The headroom lets slightly taller rectangles share the shelf later.
        int shelfHeight = Math.Min(height + height / 8, pageHeight - usedHeight);
        if (shelfHeight < height || width > pageWidth) return -1;

        shelves.Add((usedHeight, shelfHeight, 0));
        usedHeight += shelfHeight;
        return shelves.Count - 1;
    }
}
