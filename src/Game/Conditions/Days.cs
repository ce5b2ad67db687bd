using Engine;

namespace Game;

/// <summary>Asks about the calendar.</summary>
public abstract class DayCondition : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [Date.Today];
}

/// <summary>Compares a day with the one in question: "Greater" holds until the day before it, "SmallerEqual" from that day on.</summary>
public sealed class DateCondition : DayCondition
{
    public required Date date;
    public CompareType comparison = CompareType.Equal;

    protected override bool EvaluateNonNegated(Date asked) => Comparisons.Compare(date.TotalDays, asked.TotalDays, comparison);
}

public sealed class SeasonCondition : DayCondition
{
    public Date.SeasonEnum season;

    protected override bool EvaluateNonNegated(Date date) => date.SeasonAsEnum == season;
}

public sealed class ScheduleCondition : DayCondition
{
    public required SpecificDate schedule;

    protected override bool EvaluateNonNegated(Date date) => schedule.IsAvailableOnDate(date);
}

/// <summary>Compares the days since the first one of the game.</summary>
public sealed class TimeCondition : DayCondition
{
    public int playedDaysAfterStart;
    public CompareType comparison = CompareType.GreaterEqual;

    protected override bool EvaluateNonNegated(Date date) => Comparisons.Compare(Date.StartDate.DistanceInDays(date), playedDaysAfterStart, comparison);
}

/// <summary>Puts a condition to other days than the one in question.</summary>
public abstract class OtherDayCondition : Condition
{
    readonly Date otherDay = new();
    public Condition condition = true;

    protected override IEnumerable<IUpdatable> Sources => [condition, Date.Today];

    protected bool EvaluateAfter(int days, Date date) => condition.Evaluate(otherDay.SetFromTotalDays(date.TotalDays + days));
}

/// <summary>Yesterday, or in a week.</summary>
public sealed class EvaluationDayOffset : OtherDayCondition
{
    public int offset;

    protected override bool EvaluateNonNegated(Date date) => EvaluateAfter(offset, date);
}

/// <summary>Several days in a row: any, none or all of them.</summary>
public sealed class EvaluationDayRange : OtherDayCondition
{
    public int min, max;
    public CollectionComparison comparison;

    protected override bool EvaluateNonNegated(Date date)
    {
        for (int days = min; days <= max; days++)
            if (EvaluateAfter(days, date) != (comparison == CollectionComparison.All)) return comparison == CollectionComparison.Any;
        return comparison != CollectionComparison.Any;
    }
}

/// <summary>Is it one of these weathers? Of other days it asks the forecast.</summary>
public sealed class WeatherCondition : Condition
{
    public Weather[] _weathers = [Weather.Sunny];

    public override void Setup(Action changed) => WeatherManager.onWeatherChanged += changed;
    public override void Dispose(Action changed) => WeatherManager.onWeatherChanged -= changed;

    protected override bool EvaluateNonNegated(Date date)
    {
        if (WeatherManager.GetWeatherOnDay(date) is { } config) return _weathers.Contains(config.weather);
        Log.Warning("Could not find a weather config, this might lead to unexpected behavior and hints at a wrong execution order?");
        return false;
    }
}
