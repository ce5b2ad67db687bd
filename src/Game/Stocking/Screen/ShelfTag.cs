using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The tag on the board of a shelf. It shows the genre of which the shelf holds most, and on request how full it is.
/// </summary>
public sealed class ShelfTag : Tag
{
    const float FullSizeShelfHeight = 200;      // canvas units; on a smaller shelf the tag shrinks
    const float MinScale = 0.72f;

    readonly Image icon;
    readonly NameText count;
    (int Books, int Capacity) shownCount;

    public ShelfTag() : this(new() { Size = new(32, 32) }, new() { FontSize = 28, WordWrap = false }) { }

    ShelfTag(Image icon, NameText count) : base(icon, count)
    {
        this.icon = icon;
        this.count = count;
        Height = 42;
        Pivot = new(0.5f, 0.94f);
    }

    /// <summary>The genre whose icon the tag shows, or <c>None</c> on an empty shelf.</summary>
    public Genre Genre { get; private set; } = Genre.None;

    /// <summary>Hangs the tag on a shelf. It is hidden if there is neither a book nor a count to show.</summary>
    public void Show(Shelf shelf, bool showsCount)
    {
        var data = shelf.ShelfData;
        Active = data is not null && (showsCount || data.TotalBooks > 0);
        if (data is null || !Active) return;

        ShowGenre(GetMainGenre(data));
        count.Active = showsCount;
        if (showsCount) ShowCount(data.TotalBooks, data.capacity);

        var bounds = shelf.GetViewportRect();
        Offset = Canvas!.ScreenToCanvas(new Vector2(bounds.Centre.X, bounds.BottomLeft.Y) * Screen.Size);

        float minScale = showsCount && SettingID.UpscaleUI.GetValue(false) ? 1 : MinScale;
        float scale = Math.Clamp(bounds.Height * Screen.Size.Y / Canvas.Scale / FullSizeShelfHeight, minScale, 1);
        if (LocalScale.X != scale) LocalScale = new(scale);
    }

    /// <summary>Returns the genre with the most books on a shelf. Of equals, the one that stands leftmost.</summary>
    static Genre GetMainGenre(ShelfData shelf)
    {
        var main = Genre.None;
        foreach (var genre in shelf.distribution)
        {
            if (genre is Genre.None) continue;
            if (main is Genre.None || shelf.Content[(int)genre] > shelf.Content[(int)main]) main = genre;
        }
        return main;
    }

    void ShowGenre(Genre genre)
    {
        icon.Active = genre is not Genre.None;
        if (icon.Active && genre != Genre) icon.Picture = genre.ToSprite();
        Genre = genre;
    }

    void ShowCount(int books, int capacity)
    {
        if (shownCount == (books, capacity)) return;

        shownCount = (books, capacity);
        count.Text = Text.Key("Fill_Out_Of_Total").With("$Fill", books).With("$Total", capacity);
    }
}
