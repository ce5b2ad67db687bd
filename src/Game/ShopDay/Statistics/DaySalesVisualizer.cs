using Engine;

namespace Game;

/// <summary>
/// A ranking of the genres that sold on a day, each as an icon and a number, the best first. It is hidden if nothing
/// was sold.
/// </summary>
public sealed class DaySalesVisualizer : Row, IDataVisualization
{
    readonly NumberText[] genres = [.. GenreUtility.All.Select(static _ => new NumberText { FontSize = 25 })];

    public DaySalesVisualizer()
    {
        Spacing = 12;
        foreach (var genre in GenreUtility.All)
        {
            var icon = new Image(genre.ToSprite()) { Size = new(36, 36) };
            Add(new Row($"{genre}") { Spacing = 2, Align = Anchors.Left, Children = [icon, genres[(int)genre]] });
        }
    }

    public void Apply(DayData data)
    {
        Active = data.GetBooksSold(Genre.All) > 0;
        foreach (var (rank, genre) in GenreUtility.All.OrderBy(data.GetBooksSold).Reverse().Index())
        {
            int sold = data.GetBooksSold(genre);
            var label = genres[(int)genre];
            label.Text = Text.Number(sold);
            label.Parent!.SiblingIndex = rank;
            label.Parent.Active = sold > 0;
        }
    }

    public void Hide() => Active = false;
}
