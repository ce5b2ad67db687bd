using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>The persistent object that records what happened on the last 28 days and at each place.</summary>
[Kind("Gameplay.Statistics.StatisticsData")]
public sealed class StatisticsData : SaveableSingleton<StatisticsData>
{
    public const int _MAX_DAYS_IN_BUFFER = 28;

    /// <summary>The day records, oldest first. A loaded run has at least today's.</summary>
    public List<DayData> days = [];

    /// <summary>The place records, by the name of the place's asset.</summary>
    public Dictionary<string, LocationData> locationData = [];

    /// <summary>The record of the current day.</summary>
    public DayData Today => days[^1];

    /// <summary>Returns the books of a genre sold on a day; -1 is yesterday. Genre 7 counts all of them.</summary>
    [DialogueFunction]
    public static int GetBooksSold(int dayOffset, int genreId) => Find(dayOffset)?.GetBooksSold((Genre)genreId) ?? 0;

    [DialogueFunction]
    public static int GetMoneyEarned(int dayOffset) => Find(dayOffset)?.MoneyEarned ?? 0;

    [DialogueFunction]
    public static int GetMoneySpent(int dayOffset) => Find(dayOffset)?.MoneySpent ?? 0;

    /// <summary>Returns the money earned on a day, less the money spent on it; -1 is yesterday.</summary>
    [DialogueFunction]
    public static int GetMoneySumTotal(int dayOffset) => GetMoneyEarned(dayOffset) - GetMoneySpent(dayOffset);

    /// <summary>Returns the name of the place visited on a day, or "" if there is none; -1 is yesterday.</summary>
    [DialogueFunction]
    public static string GetLocationVisitedLocalized(int dayOffset) =>
        Find(dayOffset)?.GetLocationVisited()?.GetName() ?? "";

    /// <summary>Appends the record of a new day, and drops the oldest one if the list is full.</summary>
    public void Add(Date date)
    {
        if (days.Count >= _MAX_DAYS_IN_BUFFER) days.RemoveAt(0);
        days.Add(new() { Day = new(date) });
    }

    public bool TryGet(Date date, [NotNullWhen(true)] out DayData? data) => TryGet(date.TotalDays, out data);

    /// <summary>Finds the record of a day, given in total days. Returns false if none is stored.</summary>
    public bool TryGet(int totalDays, [NotNullWhen(true)] out DayData? data)
    {
        foreach (var day in days)
        {
            if (day.Day.TotalDays != totalDays) continue;

            data = day;
            return true;
        }

        data = null;
        return false;
    }

    /// <summary>Finds the record of a day relative to today; -1 is yesterday.</summary>
    public bool TryGetOffset(int dayOffset, [NotNullWhen(true)] out DayData? data) =>
        TryGet(Date.Today.TotalDays + dayOffset, out data);

    /// <summary>
    /// Returns today's record and those of a number of days before it, newest first. A negative number gives all.
    /// </summary>
    public IEnumerable<DayData> GetPastDays(int count)
    {
        int oldest = count < 0 ? 0 : Math.Max(0, days.Count - 1 - count);
        for (int i = days.Count - 1; i >= oldest; i--) yield return days[i];
    }

    /// <summary>Returns the record of a place, which is created when it is first asked for.</summary>
    public LocationData GetOrAdd(LocationTemplate location)
    {
        if (!locationData.TryGetValue(location.name, out var data)) locationData[location.name] = data = new();
        return data;
    }

    protected override void OnPreLoad()
    {
        // Dated when all objects are loaded. Until then, the load hooks of the others can already write to it.
        if (days.Count == 0) days.Add(new());
    }

    protected override void OnPostLoad()
    {
        Log.Message("Loaded Statisticsdata");
        if (days.Count == 1) Today.Day = new(Date.Today);
    }

    static DayData? Find(int dayOffset) => HasInstance && Instance.TryGetOffset(dayOffset, out var day) ? day : null;
}
