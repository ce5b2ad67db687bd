namespace Game;

/// <summary>Days of the season, counted from 0, on which something is to be had: in the given seasons only, or in all.</summary>
public sealed class SpecificDate
{
    public int[] weekdays = [];
    public Date.SeasonEnum[] seasons = [];

    public bool IsAvailableOnDate(Date date) =>
        weekdays.Contains(date.day) && (seasons.Length == 0 || seasons.Contains(date.SeasonAsEnum));
}
