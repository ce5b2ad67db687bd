using System.ComponentModel.DataAnnotations;
using Engine;

namespace Framework;

/// <summary>Base class of dynamic numbers that depend on the date alone and report a change on every new day.</summary>
public abstract class DayValue : DynamicFloat
{
    protected override IEnumerable<IUpdatable> Sources => [Date.Today];
}

/// <summary>A dynamic number with one value from Monday to Friday and another at the weekend.</summary>
public sealed class WeekdayWeekendFloat : DayValue
{
    public float weekdays = 0.5f, weekends = 0.5f;

    protected override float Calculate(Date date) => date.IsWeekday ? weekdays : weekends;
}

/// <summary>A dynamic number with one value for each day of the week, listed from Monday on.</summary>
public sealed class WeekdayFloat : DayValue
{
    [Length(Date.WEEKDAYS, Date.WEEKDAYS)] public required float[] weekdays;

    protected override float Calculate(Date date) => weekdays[date.Weekday];
}

/// <summary>A dynamic number with one value for each season, listed from spring on.</summary>
public sealed class SeasonalFloat : DayValue
{
    [Length(Date.SEASONS, Date.SEASONS)] public required float[] seasons;

    protected override float Calculate(Date date) => seasons[date.season];
}

/// <summary>A dynamic number read from a curve over the day of the year, 0 to 111. It is never negative.</summary>
public sealed class YearCurve : DayValue
{
    public Curve curve = new([0, 1]);

    protected override float Calculate(Date date) => MathF.Max(0, curve.Evaluate(date.DayOfTheYear));
}

/// <summary>A dynamic number that evaluates another one a fixed number of days later; -1 is the day before.</summary>
public sealed class DateOffset : DynamicFloat
{
    public int offset;
    public DynamicFloat _dynamicFloat = 0;

    protected override IEnumerable<IUpdatable> Sources => [_dynamicFloat, Date.Today];

    protected override float Calculate(Date date) => _dynamicFloat.GetPercentage(new(date.TotalDays + offset));
}

/// <summary>
/// A dynamic number that counts the days since the calendar began, or since the first day of the game.
/// </summary>
public sealed class TodayInTotalDays : DayValue
{
    public bool sinceStartDate;

    protected override float Calculate(Date date) =>
        sinceStartDate ? date.TotalDays - Date.StartDate.TotalDays : date.TotalDays;
}

/// <summary>
/// A dynamic number that is a season's blend weight from 0 to 1: it rises during the last days before the season and
/// falls during the season's own last days.
/// </summary>
public sealed class SeasonWeight : DayValue
{
    public Date.SeasonEnum season;

    protected override float Calculate(Date date)
    {
        if (date.SeasonAsEnum == season) return 1 - date.NextSeasonBlend;
        return date.NextSeason == season ? date.NextSeasonBlend : 0;
    }
}
