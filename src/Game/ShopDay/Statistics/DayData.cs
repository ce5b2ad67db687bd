using Engine;

namespace Game;

/// <summary>The saved record of what happened on one day.</summary>
public sealed class DayData : IRangeChecked
{
    public Date Day = new();
    [FormerName("VisitorsTalkedTo")] public List<string> vistorNamesTalkedTo = [];
    public LoadableList<EquipableItem> ItemsGained = new();
    public int MoneySpent;
    public int MoneyEarned;
    public int SuccessfullRecommendations;
    public Weather weather;
    [FormerName("locationTemplate")] public LoadableList<LocationTemplate> LocationsVisited = new();

    /// <summary>The number of books sold on the day, indexed by <see cref="Genre"/>.</summary>
    public int[] BooksSold = new int[GenreUtility.All.Length];

    /// <summary>The number of books added to the storage on the day, indexed by <see cref="Genre"/>.</summary>
    public int[] BooksBought = new int[GenreUtility.All.Length];

    /// <summary>The record of the current day. Throws if no run is loaded.</summary>
    public static DayData Today => StatisticsData.Instance.Today;

    bool IRangeChecked.IsInRange =>
        BooksSold.Length == GenreUtility.All.Length && BooksBought.Length == GenreUtility.All.Length;

    /// <summary>Appends the record of a new day to the run's statistics, if it has any.</summary>
    public static void QueueNew(Date date)
    {
        if (StatisticsData.HasInstance) StatisticsData.Instance.Add(date);
    }

    public void AddLocationVisited(LocationTemplate location) => LocationsVisited.Add(location);

    /// <summary>Returns the first location at which the shop opened on the day, or null.</summary>
    public LocationTemplate? GetLocationVisited() => LocationsVisited.Count > 0 ? LocationsVisited[0] : null;
}
