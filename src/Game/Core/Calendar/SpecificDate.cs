using System.ComponentModel.DataAnnotations;

namespace Game;

/// <summary>When something is to be had: "every Friday in autumn". What is left empty sets no limit.</summary>
public sealed class SpecificDate
{
    [Range(0, Date.DAYS_PER_SEASON - 1)] public int[] days = [];        // of the season, counted from 0
    public Date.WeekdayEnum[] weekdays = [];
    public Date.SeasonEnum[] seasons = [];

    public bool IsAvailableOnDate(Date date) => Allows(days, date.day) && Allows(weekdays, date.WeekdayAsEnum) && Allows(seasons, date.SeasonAsEnum);

    static bool Allows<T>(T[] wanted, T it) => wanted.Length == 0 || Array.IndexOf(wanted, it) >= 0;
}
