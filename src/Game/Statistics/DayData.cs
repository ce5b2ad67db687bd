using System.Text.Json.Serialization;
using Engine;
using Framework;

namespace Game;

/// <summary>The saved record of what happened on one day.</summary>
public sealed class DayData : IRangeChecked
{
    public Date Day = new();

    /// <summary>The script names of the characters that the player talked to.</summary>
    [FormerName("VisitorsTalkedTo")] public List<string> vistorNamesTalkedTo = [];

    /// <summary>The names of the scheduled events that take place on the day.</summary>
    [FormerName("Events")] public List<string> events = [];

    public LoadableList<EquipableItem> ItemsGained = new();

    /// <summary>The challenges whose stamp was collected on the day.</summary>
    public LoadableList<Challenge> ChallengesCompleted = new();

    public int MoneySpent;
    public int MoneyEarned;
    public int SuccessfullRecommendations;
    public Weather weather;
    [FormerName("locationTemplate")] public LoadableList<LocationTemplate> LocationsVisited = new();

    /// <summary>
    /// The phase with which a loaded run goes on once the last visitor has gone, or the first one before that, when the
    /// day would begin anew.
    /// </summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public LocationStateType eveningPhase;

    /// <summary>The number of books sold on the day, indexed by <see cref="Genre"/>.</summary>
    public int[] BooksSold = new int[GenreUtility.GENRE_COUNT];

    /// <summary>The number of books added to the storage on the day, indexed by <see cref="Genre"/>.</summary>
    public int[] BooksBought = new int[GenreUtility.GENRE_COUNT];

    /// <summary>Raised when any day's record gets another place.</summary>
    public static event Action? OnLocationVisited;

    /// <summary>The record of the current day. Throws if no run is loaded.</summary>
    public static DayData Today => StatisticsData.Instance.Today;

    bool IRangeChecked.IsInRange =>
        BooksSold.Length == GenreUtility.GENRE_COUNT && BooksBought.Length == GenreUtility.GENRE_COUNT;

    /// <summary>Appends the record of a new day to the run's statistics, if it has any.</summary>
    public static void QueueNew(Date date)
    {
        if (StatisticsData.HasInstance) StatisticsData.Instance.Add(date);
    }

    /// <summary>Returns how many books of a genre were sold on the day. <c>All</c> counts every genre.</summary>
    public int GetBooksSold(Genre genre) => genre.CountIn(BooksSold);

    public void AddLocationVisited(LocationTemplate location)
    {
        LocationsVisited.Add(location);
        OnLocationVisited.InvokeSafely(this);
    }

    /// <summary>Returns the first place at which the shop opened on the day, or null.</summary>
    public LocationTemplate? GetLocationVisited() => LocationsVisited.Count > 0 ? LocationsVisited[0] : null;

    /// <summary>Records that the player talked to a character. Returns false if that was recorded already.</summary>
    public bool TryAddCharacter(Character character)
    {
        if (vistorNamesTalkedTo.Contains(character.CharacterName)) return false;

        vistorNamesTalkedTo.Add(character.CharacterName);
        return true;
    }

    /// <summary>Returns the characters talked to on the day, in order, without those that no longer exist.</summary>
    public IEnumerable<Character> GetCharactersTalkedToToday() => vistorNamesTalkedTo
        .Select(static name => CMSManager.GetAtomsOfType<Character>().FirstOrDefault(character =>
            character.IsAvailable && character.CharacterName.Equals(name, StringComparison.OrdinalIgnoreCase)))
        .OfType<Character>();
}
