using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>The persistent object that records what happened on the last 28 days and at each location.</summary>
[Kind("Gameplay.Statistics.StatisticsData")]
public sealed class StatisticsData : SaveableSingleton<StatisticsData>
{
    public const int _MAX_DAYS_IN_BUFFER = 28;

    /// <summary>The day records, oldest first. There is always one.</summary>
    public List<DayData> days = [new() { Day = Date.StartDate }];

    /// <summary>The location records, by the name of the location's asset.</summary>
    public Dictionary<string, LocationData> locationData = [];

    /// <summary>The record of the current day.</summary>
    public DayData Today => days[^1];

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

    /// <summary>Returns the record of a location, which is created when it is first asked for.</summary>
    public LocationData GetOrAdd(LocationTemplate location)
    {
        if (!locationData.TryGetValue(location.name, out var data)) locationData[location.name] = data = new();
        return data;
    }
}
