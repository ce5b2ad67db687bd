using System.ComponentModel.DataAnnotations;

namespace Framework;

/// <summary>
/// A mutable day of the game's calendar, which has four seasons of 28 days that each begin on a Monday. Setting or
/// advancing the whole date notifies its listeners; writing a single field does not.
/// </summary>
public sealed partial class Date : IUpdatable
{
    public const int DAYS_PER_YEAR = 112, DAYS_PER_SEASON = 28, SEASONS = 4, WEEKDAYS = 7;

    const int SeasonBlendDays = 3;

    /// <summary>The day of the season, counted from 0.</summary>
    [Range(0, DAYS_PER_SEASON - 1)] public int day;

    /// <summary>The season of the year, counted from 0 for spring.</summary>
    [Range(0, SEASONS - 1)] public int season;

    /// <summary>The year, counted from 0.</summary>
    public int year;

    SortedAction? listeners;

    public Date() { }
    public Date(int day, int season, int year) => (this.day, this.season, this.year) = (day, season, year);
    public Date(Date other) : this(other.day, other.season, other.year) { }
    public Date(int totalDays) => SetFromTotalDays(totalDays);

    /// <summary>The date on which a new run begins: the first day of summer in the first year.</summary>
    public static Date StartDate => new(0, (int)SeasonEnum.Summer, 0);

    /// <summary>The run's current date. This is the live object, so copy it before doing arithmetic on it.</summary>
    public static Date Today => GameState.CurrentSingletonDate;

    public static int DaysSinceStart => StartDate.DistanceInDays(Today);

    /// <summary>The date as a count of days since the first day of spring in year 0.</summary>
    public int TotalDays => day + DAYS_PER_SEASON * season + DAYS_PER_YEAR * year;

    /// <summary>The date's day within its year, from 0 to 111.</summary>
    public int DayOfTheYear => TotalDays % DAYS_PER_YEAR;

    /// <summary>The date's day of the week, from 0 for Monday to 6 for Sunday.</summary>
    public int Weekday => day % WEEKDAYS;

    public WeekdayEnum WeekdayAsEnum => (WeekdayEnum)Weekday;
    public SeasonEnum SeasonAsEnum => (SeasonEnum)season;
    public SeasonEnum NextSeason => (SeasonEnum)((season + 1) % SEASONS);

    /// <summary>
    /// The weight with which the scenery blends towards the next season on this date: 0 for most of a season, then
    /// 0.25, 0.5 and 0.75 on its last three days.
    /// </summary>
    public float NextSeasonBlend => MathF.Max(0, day + 1 - DAYS_PER_SEASON + SeasonBlendDays) / (SeasonBlendDays + 1);

    /// <summary>Whether the date falls on a day from Monday to Friday.</summary>
    public bool IsWeekday => Weekday < (int)WeekdayEnum.Saturday;

    public bool IsToday => DistanceInDays(Today) == 0;

    /// <summary>
    /// Returns the fraction of its year that has passed on a day: 0 on the first day, just below 1 on the last.
    /// </summary>
    public static float NormalizedYearPosition(int totalDays) => totalDays % DAYS_PER_YEAR / (float)DAYS_PER_YEAR;

    /// <summary>
    /// Returns the seed for this date's random draws: its total days plus the run's seed, if a run is loaded.
    /// </summary>
    public int ToSeed() => GameState.IsSetup ? unchecked(TotalDays + GameState.Instance.seed) : TotalDays;

    /// <summary>Returns the number of days between two dates, which is never negative.</summary>
    public int DistanceInDays(Date other) => Math.Abs(TotalDays - other.TotalDays);

    /// <summary>Subscribes a callback to changes of the date. Callbacks run in ascending sort order.</summary>
    public void AddListener(Action? action, int sortOrder = SortedAction.ORDER_DEFAULT)
    {
        listeners ??= new();
        listeners.AddListener(action, sortOrder);
    }

    public void RemoveListener(Action? action) => listeners?.RemoveListener(action);

    /// <summary>Replaces this date's change listeners with those of another date, which is left without any.</summary>
    public void MoveListenersFrom(Date other)
    {
        listeners = other.listeners;
        other.listeners = null;
    }

    public void SetDate(Date other) => SetDate(other.day, other.season, other.year);

    /// <summary>
    /// Sets the day, season and year of the date without normalizing them, and notifies the listeners.
    /// </summary>
    public void SetDate(int newDay, int newSeason, int newYear)
    {
        (day, season, year) = (newDay, newSeason, newYear);
        listeners?.Invoke();
    }

    public Date AdvanceByOne() => Add(1);

    /// <summary>
    /// Moves the date in place by a number of days, backwards if negative, notifies the listeners and returns the date.
    /// </summary>
    public Date Add(int days)
    {
        SetFromTotalDays(TotalDays + days);
        listeners?.Invoke();
        return this;
    }

    /// <summary>
    /// Normalizes a date whose day or season is too high and notifies the listeners; else does nothing.
    /// </summary>
    public void Validate()
    {
        if (day >= DAYS_PER_SEASON || season >= SEASONS) Add(0);
    }

    /// <summary>
    /// Sets the date in place from a total day count and returns it, without notifying the listeners.
    /// </summary>
    public Date SetFromTotalDays(int totalDays)
    {
        int dayOfTheYear = Mathg.Modulo(totalDays, DAYS_PER_YEAR);
        year = (totalDays - dayOfTheYear) / DAYS_PER_YEAR;
        (season, day) = Math.DivRem(dayOfTheYear, DAYS_PER_SEASON);
        return this;
    }

    /// <summary>Returns whether another date has the same total day count, even if it is not normalized.</summary>
    public override bool Equals(object? other) => other is Date date && date.TotalDays == TotalDays;

    public override int GetHashCode() => TotalDays;

    void IUpdatable.Setup(Action changed) => AddListener(changed);
    void IUpdatable.Dispose(Action changed) => RemoveListener(changed);

    /// <summary>The four seasons of the game's year, in calendar order.</summary>
    public enum SeasonEnum { Spring, Summer, Autumn, Winter }

    /// <summary>The seven days of the week, from Monday on.</summary>
    public enum WeekdayEnum { Monday, Tuesday, Wednesday, Thursday, Friday, Saturday, Sunday }
}
