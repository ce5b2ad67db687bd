using Engine;

namespace Framework;

/// <summary>Dialogue commands and functions about the date.</summary>
public static class DateCommands
{
    /// <summary>The number of days after today in which an event can be scheduled.</summary>
    const int DaysToSchedule = 28;

    /// <summary>Returns the number of days since the first day of the game.</summary>
    [DialogueFunction]
    public static int TimeTotal() => Date.DaysSinceStart;

    /// <summary>Returns the date without its year, such as "Summer 3rd".</summary>
    [DialogueFunction]
    public static string CurrentDate() => Date.Today.ToStringWithoutYear();

    [DialogueFunction]
    public static string GetSeason() => Date.Today.ToSeason();

    [DialogueFunction]
    public static string GetSeasonUppercase() => GetSeason().CapitalizeLocalized();

    /// <summary>Returns whether it is a season, such as "Winter". The case of the letters matters.</summary>
    [DialogueFunction]
    public static bool IsSeason([NameOf<Date.SeasonEnum>(IgnoresCase = false)] string seasonName) =>
        seasonName == $"{Date.Today.SeasonAsEnum}";

    [DialogueFunction]
    public static string GetDayOfWeek() => Date.Today.ToWeekday();

    /// <summary>Returns whether it is a day of the week, such as "Monday", ignoring case.</summary>
    [DialogueFunction]
    public static bool IsDayOfWeek([NameOf<Date.WeekdayEnum>] string weekday) =>
        weekday.Equals($"{Date.Today.WeekdayAsEnum}", StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// Stores in a variable the total days of the first of the next 28 days on which a named condition holds.
    /// </summary>
    [DialogueCommand]
    public static void ScheduleEventToNearestPossibleDate(
        string eventDatePropertyName, [NameOf<ScriptableConditionContainer>(IgnoresCase = true)] string conditionName)
    {
        if (!CMSManager.TryFindIgnoringCase<ScriptableConditionContainer>(conditionName, out var condition))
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
