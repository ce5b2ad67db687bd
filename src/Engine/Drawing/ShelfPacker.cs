namespace Engine;

/// <summary>Finds room for pictures on a page: those of like height stand side by side.</summary>
sealed class ShelfPacker(int width, int height)
{
    readonly List<(int Y, int Height, int Used)> shelves = [];

    /// <summary>How much of the page is taken, from the top.</summary>
    public int UsedHeight { get; private set; }

    public bool TryPack(int pictureWidth, int pictureHeight, out int x, out int y)
    {
        int index = shelves.FindIndex(it => it.Height >= pictureHeight && it.Height <= pictureHeight * 1.25f + 2 && it.Used + pictureWidth <= width);
        if (index < 0)
        {
            int roomy = Math.Min(pictureHeight + pictureHeight / 8, height - UsedHeight);         // so that slightly higher ones fit in later
            (x, y) = (0, 0);
            if (roomy < pictureHeight || pictureWidth > width) return false;
            index = shelves.Count;
            shelves.Add((UsedHeight, roomy, 0));
            UsedHeight += roomy;
        }
        var shelf = shelves[index];
        (x, y) = (shelf.Used, shelf.Y);
        shelves[index] = shelf with { Used = shelf.Used + pictureWidth };
        return true;
    }
}
