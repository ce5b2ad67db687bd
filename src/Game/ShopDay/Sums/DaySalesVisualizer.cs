using Engine;
using Framework;

namespace Game;

/// <summary>
/// A ranking of the genres that sold on a day, each as an icon and a number, the best first. It is hidden if nothing
/// was sold.
/// </summary>
public sealed class DaySalesVisualizer : Row, IDataVisualization
{
    readonly GenreSales[] genres = [.. GenreUtility.All.Select(static genre => new GenreSales(genre))];

    public DaySalesVisualizer()
    {
        Spacing = 12;
        foreach (var genre in genres) Add(genre);
    }

    public void Apply(DayData data)
    {
        Active = data.GetBooksSold(Genre.All) > 0;

        int rank = 0;
        foreach (var sales in genres.OrderBy(sales => data.GetBooksSold(sales.Genre)).Reverse())
        {
            sales.SiblingIndex = rank++;
            sales.Show(data.GetBooksSold(sales.Genre));
        }
    }

    public void Hide() => Active = false;

    /// <summary>One genre's icon and the number of its books that were sold. It is hidden if there are none.</summary>
    sealed class GenreSales : Row
    {
        readonly NumberText number = new() { FontSize = 25 };

        public GenreSales(Genre genre) : base($"{genre}")
        {
            Genre = genre;
            Spacing = 2;
            Align = Anchors.Left;
            Add(new GenreIcon(genre, size: 36));
            Add(number);
        }

        public Genre Genre { get; }

        public void Show(int sold)
        {
            number.Text = Text.Number(sold);
            Active = sold > 0;
        }
    }
}
