using Framework;

namespace Game;

/// <summary>The tooltip that names the genre for which an icon stands.</summary>
public sealed class GenreTooltip(Genre genre) : ITooltip
{
    public TooltipData GetTooltipData() => TooltipData.FromTexts(genre.ToGenreString());
}
