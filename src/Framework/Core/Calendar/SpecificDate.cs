using System.ComponentModel.DataAnnotations;

namespace Framework;

/// <summary>
/// A recurring schedule such as "every Friday in autumn". A date must match each of the lists that has entries; a
/// schedule without any entry matches no date.
/// </summary>
public sealed class SpecificDate
{
    /// <summary>The days of the season on which the schedule applies, counted from 0.</summary>
    [Range(0, Date.DAYS_PER_SEASON - 1)] public int[] days = [];

    public Date.WeekdayEnum[] weekdays = [];
    public Date.SeasonEnum[] seasons = [];

    bool IsEmpty => days.Length == 0 && weekdays.Length == 0 && seasons.Length == 0;

    public bool IsAvailableOnDate(Date date) =>
        !IsEmpty
        && Allows(days, date.day)
        && Allows(weekdays, date.WeekdayAsEnum)
        && Allows(seasons, date.SeasonAsEnum);

    static bool Allows<T>(T[] allowed, T value) => allowed.Length == 0 || Array.IndexOf(allowed, value) >= 0;
}
