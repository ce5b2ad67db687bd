namespace Game;

/// <summary>Finds what the run has recorded about a place.</summary>
public static class LocationRecords
{
    /// <summary>Returns the run's record of a place.</summary>
    public static LocationData GetData(this LocationTemplate location) => StatisticsData.Instance.GetOrAdd(location);
}
