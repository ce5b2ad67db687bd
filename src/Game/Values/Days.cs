using System.ComponentModel.DataAnnotations;
using Engine;

namespace Game;

/// <summary>Follows the calendar.</summary>
public abstract class DayValue : DynamicFloat
{
    protected override IEnumerable<IUpdatable> Sources => [Date.Today];
}

public sealed class WeekdayWeekendFloat : DayValue
{
    public float weekdays = 0.5f, weekends = 0.5f;

    public override float GetPercentage(Date date) => date.IsWeekday ? weekdays : weekends;
}

public sealed class WeekdayFloat : DayValue
{
    [Length(Date.WEEKDAYS, Date.WEEKDAYS)] public required float[] weekdays;       // from Monday on

    public override float GetPercentage(Date date) => weekdays[date.Weekday];
}

public sealed class SeasonalFloat : DayValue
{
    [Length(Date.SEASONS, Date.SEASONS)] public required float[] seasons;          // from spring on

    public override float GetPercentage(Date date) => seasons[date.season];
}

/// <summary>Reads the value off a curve over the days of the year, 0 to 111. It never falls below 0.</summary>
public sealed class YearCurve : DayValue
{
    public Curve curve = new([0, 1]);

    public override float GetPercentage(Date date) => MathF.Max(0, curve.Evaluate(date.DayOfTheYear));
}

/// <summary>What a value is on another day: yesterday, or in a week.</summary>
public sealed class DateOffset : DynamicFloat
{
    public int offset;
    public DynamicFloat _dynamicFloat = 0;

    protected override IEnumerable<IUpdatable> Sources => [_dynamicFloat, Date.Today];
    public override float GetPercentage(Date date) => _dynamicFloat.GetPercentage(new(date.TotalDays + offset));
}

/// <summary>The days since the calendar began, or since the game did.</summary>
public sealed class TodayInTotalDays : DayValue
{
    public bool sinceStartDate;

    public override float GetPercentage(Date date) => sinceStartDate ? date.TotalDays - Date.StartDate.TotalDays : date.TotalDays;
}

/// <summary>How much a day is like a season: 1 within it, and more and more in the last days before.</summary>
public sealed class SeasonShare : DayValue
{
    public Date.SeasonEnum season;

    public override float GetPercentage(Date date) =>
        date.SeasonAsEnum == season ? 1 - date.NextSeasonBlend : date.NextSeason == season ? date.NextSeasonBlend : 0;
}
