using Engine;
using Framework;

namespace Game;

// The date, the time of day and the weather.
public static partial class DialogueCommands
{
    /// <summary>The time of day, from 0 to 1, towards which the light moves in a scene.</summary>
    const float EveningTime = 0.85f;

    /// <summary>The number of days after today in which an event can be scheduled.</summary>
    const int DaysToSchedule = 28;

    /// <summary>Returns the number of days since the first day of the game.</summary>
    [DialogueFunction]
    public static int TimeTotal() => Date.DaysSinceStart;

    /// <summary>Returns the number of days that the shop has spent at the current location, or -1.</summary>
    /// <param name="duration">Ignored; scripts pass it all the same.</param>
    [DialogueFunction]
    public static int TimeLocal(int duration) => Location.Current?.Data.daysAtLocation ?? -1;

    /// <summary>Returns the date without its year, such as "Summer 3rd".</summary>
    [DialogueFunction]
    public static string CurrentDate() => Date.Today.ToStringWithoutYear();

    [DialogueFunction]
    public static string GetSeason() => Date.Today.ToSeason();

    [DialogueFunction]
    public static string GetSeasonUppercase() => GetSeason().CapitalizeLocalized();

    /// <summary>Returns whether it is a season, such as "Winter". The case of the letters matters.</summary>
    [DialogueFunction]
    public static bool IsSeason(string seasonName) => seasonName == $"{Date.Today.SeasonAsEnum}";

    [DialogueFunction]
    public static string GetDayOfWeek() => Date.Today.ToWeekday();

    /// <summary>Returns whether it is a day of the week, such as "Monday", ignoring case.</summary>
    [DialogueFunction]
    public static bool IsDayOfWeek(string weekday) =>
        weekday.Equals($"{Date.Today.WeekdayAsEnum}", StringComparison.OrdinalIgnoreCase);

    /// <summary>Returns the player's word for the part of the shop day, or "None" while no day is running.</summary>
    [DialogueFunction]
    public static string GetTimeOfDay() => AppearTimeUtility.GetCurrentTime() switch
    {
        AppearTime.Any => "None",
        AppearTime.First or AppearTime.Morning => "Time_Morning".Localize(),
        AppearTime.Noon or AppearTime.Afternoon => "Time_Afternoon".Localize(),
        _ => "Time_Evening".Localize(),
    };

    /// <summary>Returns the time of day that the light shows, from 0 in the morning to 1 at night.</summary>
    [DialogueFunction]
    public static float GetTimeOfDayNormalized() => GameWorldTimeManager.CurrentTimeNormalized;

    /// <summary>Sets the time of day that the light shows, from 0 in the morning to 1 at night.</summary>
    [DialogueCommand]
    public static void SetTimeOfDayNormalized(float value) => GameWorldTimeManager.SetTime(value);

    /// <summary>Moves the light towards evening, at a rate at which a whole day takes the given seconds.</summary>
    [DialogueCommand]
    public static void StartWeatherPlayBack(float duration) =>
        GameWorldTimeManager.SetWorldTimeSmoothDurationBased(EveningTime, duration);

    /// <summary>Makes a weather today's.</summary>
    [DialogueCommand]
    public static void SetWeather(string weatherPath)
    {
        if (CMSManager.TryGetFirstByPath<WeatherConfig>(weatherPath, out var weather))
            WeatherManager.SetWeatherTo(weather);
        else
            Log.Warning($"Failed to load weather {weatherPath}");
    }

    /// <summary>
    /// Shows a lighting as it is at a time of day, from 0 to 1, and then does what
    /// <see cref="StartWeatherPlayBack"/> does.
    /// </summary>
    [DialogueCommand]
    public static void SetWeatherAndStartWeatherPlayBack(string weatherPath, float startTime, float duration)
    {
        if (TryFindOrWarn<LightGradients>("lighting", weatherPath, out var lighting)) lighting.Apply(startTime);
        StartWeatherPlayBack(duration);
    }

    /// <summary>
    /// Stores in a variable the total days of the first of the next 28 days on which a named condition holds.
    /// </summary>
    [DialogueCommand]
    public static void ScheduleEventToNearestPossibleDate(string eventDatePropertyName, string conditionName)
    {
        if (!TryFindIgnoringCase<ScriptableConditionContainer>(conditionName, out var condition))
        {
            Log.Warning($"Could not find condition: {conditionName}");
            return;
        }

        var date = new Date(Date.Today);
        for (int i = 0; i < DaysToSchedule; i++)
        {
            if (!condition.EvaluateNonNegated(date.AdvanceByOne())) continue;

            GameState.SetInt(eventDatePropertyName, date.TotalDays);
            return;
        }

        Log.Warning($"Could not find an appropriate date in condition: {conditionName}");
    }
}
