using System.Text.Json.Serialization;
using Engine;

namespace Framework;

/// <summary>
/// The persistent blackboard of a run: its named variables, its current date, its random seed, and what the player is
/// still to be told.
/// </summary>
[Kind("Gameplay.GameState")]
public sealed partial class GameState : SaveableSingleton<GameState>, IDisposeOrder
{
    public Dictionary<string, int> intDictionary = [];
    public Dictionary<string, string> stringDictionary = [];
    public Date currentDate = Date.StartDate;
    public int seed = -1;
    public string selectedLocation = "";        // asset name of the place chosen on the map

    /// <summary>What pop-up windows still have to tell the player, or null for nothing.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] public List<Announcement>? announcements;

    /// <summary>The game's current date: the very object that the loaded run saves, not a copy of it.</summary>
    public static Date CurrentSingletonDate { get; private set; } = new();

    /// <summary>
    /// Whether a step of the tutorial is being shown. Meanwhile the run is only saved at the change of the day.
    /// </summary>
    public static bool IsTutorialShowing { get; set; }

    /// <summary>Whether a run is loaded.</summary>
    public static bool IsSetup => HasInstance;

    // First of all, so that nothing is counted while the other objects are taken down.
    int IDisposeOrder.GetOrder() => 1000;

    protected internal override void OnPreLoad()
    {
        currentDate.MoveListenersFrom(CurrentSingletonDate);
        CurrentSingletonDate = currentDate;
    }

    protected internal override void OnPostLoad()
    {
        announcements?.RemoveAll(static announcement => announcement.subject is null);
        GameInitializerManaged.OnUpdate += Announcements.OpenWhenQuiet;
        foreach (string key in subscribedActions.Keys.ToArray()) InvokeAction(key);
    }

    protected internal override void OnPreSave()
    {
        if (announcements?.Count == 0) announcements = null;
    }

    protected internal override void OnPreDispose()
    {
        GameInitializerManaged.OnUpdate -= Announcements.OpenWhenQuiet;
    }
}
