using Engine;

namespace Game;

/// <summary>
/// Shows which genres have sold best at a place, the best first and largest. One element each stands for no genre and
/// for all alike.
/// </summary>
public sealed class HighestGenreBooks : Component
{
    const int _MIN_SALES_THERSHOLD = 1;
    const float _Min_PERC_THRESHOLD = 1f / 7;
    const float ShareOfFullSize = 2 / 3f;       // of all sales

    public required LocationTemplate locationTemplate;

    /// <summary>The elements by genre, all with the same parent, which lays them out in the order of sales.</summary>
    public required Dictionary<Genre, UIObject> genreObjectDictionary;

    /// <summary>The scale of the element for a genre that has hardly sold, and for one that makes most sales.</summary>
    public float minSize = 0.85f, maxSize = 1.1f;

    /// <summary>Returns whether a genre has sold more than one book, and more than a seventh of all.</summary>
    public static bool ShouldShow(int sales, int total) =>
        sales > _MIN_SALES_THERSHOLD && total != 0 && (float)sales / total > _Min_PERC_THRESHOLD;

    /// <summary>Returns the scale of the element for a genre, by its share of the sales.</summary>
    public float GetScale(int sales, int total)
    {
        float share = total > 0 ? (float)sales / total : 0;
        return float.Lerp(minSize, maxSize, Math.Clamp(share / ShareOfFullSize, 0, 1));
    }

    /// <summary>Brings the elements up to date with the sales.</summary>
    public void Refresh()
    {
        int[] soldBooks = locationTemplate.GetData().soldBooks;
        int total = soldBooks.Sum();
        if (total == 0)
        {
            ShowOnly(Genre.None);
            return;
        }

        if (Array.TrueForAll(soldBooks, sales => sales == soldBooks[0]))
        {
            ShowOnly(Genre.All);
            return;
        }

        bool isAnyShown = false;
        genreObjectDictionary[Genre.All].Active = false;
        genreObjectDictionary[Genre.None].Active = false;
        foreach (var (rank, genre) in GenreUtility.All.OrderByDescending(genre => soldBooks[(int)genre]).Index())
        {
            var element = genreObjectDictionary[genre];
            element.SiblingIndex = rank;
            element.Active = ShouldShow(soldBooks[(int)genre], total);
            element.LocalScale = new(GetScale(soldBooks[(int)genre], total));
            isAnyShown |= element.Active;
        }
        if (!isAnyShown) ShowOnly(Genre.None);
    }

    protected override void OnEnabled() => Refresh();

    void ShowOnly(Genre shown)
    {
        foreach (var (genre, element) in genreObjectDictionary) element.Active = genre == shown;
    }
}
