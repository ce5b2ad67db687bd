using System.ComponentModel.DataAnnotations;
using Framework;

namespace Game;

/// <summary>A dynamic number that counts the books of a genre sold on the day asked.</summary>
public sealed class BooksSold : DynamicFloat
{
    public Genre genre;

    protected override IEnumerable<IUpdatable> Sources => [StatisticsSources.Sale, Date.Today];

    protected override float Calculate(Date date) =>
        StatisticsData.Instance.TryGet(date, out var day) ? day.GetBooksSold(genre) : 0;
}

/// <summary>A dynamic number that counts the characters with whom the player talked on a day.</summary>
public sealed class TalkedToOnDay : DynamicFloat
{
    /// <summary>The day relative to today, whichever day is asked; -1 is yesterday.</summary>
    public int dayOffset;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        Date.Today,
        new ChangeSource(
            static changed => DialogManager.onDialogComplete += changed,
            static changed => DialogManager.onDialogComplete -= changed),
    ];

    protected override float Calculate(Date date) =>
        StatisticsData.Instance.TryGetOffset(dayOffset, out var day) ? day.vistorNamesTalkedTo.Count : 0;
}

/// <summary>
/// Base class of dynamic numbers that count something in the records of today and the days before it, whichever day is
/// asked.
/// </summary>
public abstract class PastDaysValue : DynamicFloat
{
    /// <summary>The number of days before today that count. Records are kept for 27.</summary>
    [Range(0, int.MaxValue)] public int daysInThePast = 7;

    /// <summary>Whether the count is divided by the number of days, including today and days without record.</summary>
    public bool normalized;

    protected override IEnumerable<IUpdatable> Sources => [StatisticsSources.LocationVisited, Date.Today];

    protected abstract int CountIn(IEnumerable<DayData> days);

    protected sealed override float Calculate(Date date)
    {
        float count = CountIn(StatisticsData.Instance.GetPastDays(daysInThePast));
        return normalized && daysInThePast >= 0 ? count / (daysInThePast + 1f) : count;
    }
}

/// <summary>A dynamic number that counts the recent days with a kind of weather.</summary>
public sealed class WeatherOccurences : PastDaysValue
{
    public Weather weather;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        Date.Today,
        new ChangeSource(
            static changed => WeatherManager.onWeatherChanged += changed,
            static changed => WeatherManager.onWeatherChanged -= changed),
    ];

    protected override int CountIn(IEnumerable<DayData> days) => days.Count(day => day.weather == weather);
}

/// <summary>A dynamic number that counts the recent days on which the shop was at a place.</summary>
public sealed class LocationOccurences : PastDaysValue
{
    public required LocationTemplate location;

    protected override int CountIn(IEnumerable<DayData> days) =>
        days.Count(day => day.LocationsVisited.Contains(location));
}

/// <summary>A dynamic number that counts the recent days whose place is any, none or all of a list.</summary>
public sealed class LocationOccurenceCollection : PastDaysValue
{
    public ComparableCollection<LocationTemplate> locations = new();

    protected override int CountIn(IEnumerable<DayData> days) =>
        days.Count(day => locations.Compare(location => location == day.GetLocationVisited()));
}

/// <summary>A dynamic number that counts the different places of the recent days.</summary>
public sealed class UniqueLocationOccurences : PastDaysValue
{
    public LocationTemplate[] excludes = [];

    protected override int CountIn(IEnumerable<DayData> days) =>
        days.Select(static day => day.GetLocationVisited()).OfType<LocationTemplate>().Except(excludes).Count();
}
