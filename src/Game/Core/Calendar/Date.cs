namespace Game;

/// <summary>
/// A day of the game's calendar, which has four seasons of 28 days; every season begins on a Monday. Changing a date as a
/// whole tells its listeners, writing a single field does not.
/// </summary>
public sealed partial class Date : IUpdatable
{
    public const int DAYS_PER_YEAR = 112, DAYS_PER_SEASON = 28, SEASONS = 4, WEEKDAYS = 7;
    const int DAYS_OF_CHANGE = 3;

    public enum SeasonEnum { Spring, Summer, Autumn, Winter }
    public enum WeekdayEnum { Monday, Tuesday, Wednesday, Thursday, Friday, Saturday, Sunday }

    public int day, season, year;       // each counted from 0

    SortedAction? listeners;

    public Date() { }
    public Date(int day, int season, int year) => (this.day, this.season, this.year) = (day, season, year);
    public Date(Date other) : this(other.day, other.season, other.year) { }
    public Date(int totalDays) => SetFromTotalDays(totalDays);

    /// <summary>The first day of a new game.</summary>
    public static Date StartDate => new(0, (int)SeasonEnum.Summer, 0);

    /// <summary>The day the game is at. It is the living date itself: copy it before counting on from it.</summary>
    public static Date Today => GameState.CurrentSingletonDate;
    public static int DaysSinceStart => StartDate.DistanceInDays(Today);

    public int TotalDays => day + DAYS_PER_SEASON * season + DAYS_PER_YEAR * year;
    public int DayOfTheYear => TotalDays % DAYS_PER_YEAR;
    public int Weekday => day % WEEKDAYS;
    public WeekdayEnum WeekdayAsEnum => (WeekdayEnum)Weekday;
    public SeasonEnum SeasonAsEnum => (SeasonEnum)season;

    public SeasonEnum NextSeason => (SeasonEnum)((season + 1) % SEASONS);

    /// <summary>How far nature is ahead of the calendar: 0 until the last days of a season, which are more and more like the next one.</summary>
    public float NextSeasonBlend => MathF.Max(0, day + 1 - DAYS_PER_SEASON + DAYS_OF_CHANGE) / (DAYS_OF_CHANGE + 1);

    public bool IsWeekday => Weekday < (int)WeekdayEnum.Saturday;
    public bool IsToday => DistanceInDays(Today) == 0;

    /// <summary>How much of its year has passed on a day: 0 on the first one.</summary>
    public static float NormalizedYearPosition(int totalDays) => totalDays % DAYS_PER_YEAR / (float)DAYS_PER_YEAR;

    /// <summary>For everything that is drawn by lot once a day: the same in every playing of a run, another in another run.</summary>
    public int ToSeed() => GameState.IsSetup ? unchecked(TotalDays + GameState.Instance.seed) : TotalDays;

    public int DistanceInDays(Date other) => Math.Abs(TotalDays - other.TotalDays);

    public void AddListener(Action? action, int sortOrder = SortedAction.ORDER_DEFAULT) => (listeners ??= new()).AddListener(action, sortOrder);
    public void RemoveListener(Action? action) => listeners?.RemoveListener(action);

    /// <summary>Who listened to the other date listens to this one from now on.</summary>
    public void MoveListenersFrom(Date other) => (listeners, other.listeners) = (other.listeners, null);

    void IUpdatable.Setup(Action changed) => AddListener(changed);
    void IUpdatable.Dispose(Action changed) => RemoveListener(changed);

    public void SetDate(Date other) => SetDate(other.day, other.season, other.year);

    public void SetDate(int newDay, int newSeason, int newYear)
    {
        (day, season, year) = (newDay, newSeason, newYear);
        listeners?.Invoke();
    }

    public Date AdvanceByOne() => Add(1);

    /// <summary>Moves on, or back for a negative count, over the ends of seasons and years.</summary>
    public Date Add(int days)
    {
        SetFromTotalDays(TotalDays + days);
        listeners?.Invoke();
        return this;
    }

    /// <summary>Normalizes a date whose day or season is too high and notifies the listeners; else does nothing.</summary>
    public void Validate()
    {
        if (day >= DAYS_PER_SEASON || season >= SEASONS) Add(0);
    }

    /// <summary>Without a word to the listeners.</summary>
    public Date SetFromTotalDays(int totalDays)
    {
        int dayOfTheYear = Mathg.Modulo(totalDays, DAYS_PER_YEAR);
        year = (totalDays - dayOfTheYear) / DAYS_PER_YEAR;
        (season, day) = Math.DivRem(dayOfTheYear, DAYS_PER_SEASON);
        return this;
    }

    /// <summary>Two dates are equal when they are the same day, however it is written.</summary>
    public override bool Equals(object? other) => other is Date date && date.TotalDays == TotalDays;
    public override int GetHashCode() => TotalDays;
}
