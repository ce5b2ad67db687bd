using Engine;
using Framework;

namespace Game;

/// <summary>Sources of change notifications about places and the running day.</summary>
static class LocationSources
{
    public static ChangeSource Template => new(
        static changed => Location.OnTemplateChanged += changed,
        static changed => Location.OnTemplateChanged -= changed);

    public static ChangeSource Phase => new(
        static changed => Location.OnStateChanged += changed,
        static changed => Location.OnStateChanged -= changed);

    public static ChangeSource Arrival => new(
        static changed => Location.OnArrived += changed.IgnoreArgument,
        static changed => Location.OnArrived -= changed.IgnoreArgument);

    public static ChangeSource Unlocked => new(
        static changed => Inventory.OnLocationUnlockedTemplate += changed.IgnoreArgument,
        static changed => Inventory.OnLocationUnlockedTemplate -= changed.IgnoreArgument);

    /// <summary>Returns a source that fires when a place is hidden, shown, locked or released.</summary>
    public static ChangeSource StateOf(LocationTemplate location) => new(
        changed =>
        {
            location.hiddenConditional.onValueChanged += changed.IgnoreArgument;
            location.lockedConditional.onValueChanged += changed.IgnoreArgument;
        },
        changed =>
        {
            location.hiddenConditional.onValueChanged -= changed.IgnoreArgument;
            location.lockedConditional.onValueChanged -= changed.IgnoreArgument;
        });
}

/// <summary>A condition that holds once the player has unlocked a place.</summary>
public sealed class LocationUnlockedCondition : Condition
{
    public required LocationTemplate location;

    protected override IEnumerable<IUpdatable> Sources => [LocationSources.Unlocked];

    protected override bool EvaluateNonNegated(Date date) => location.IsUnlocked;
}

/// <summary>A condition that holds while the shop can go to a place: unlocked, not hidden and not locked.</summary>
public sealed class LocationAvailableCondition : Condition
{
    [NoCycles] public required LocationTemplate locationTemplate;

    protected override IEnumerable<IUpdatable> Sources =>
        [LocationSources.Unlocked, LocationSources.StateOf(locationTemplate)];

    protected override bool EvaluateNonNegated(Date date) => locationTemplate.IsAvailable;
}

/// <summary>A condition that holds while a place's own conditions hide it, lock it, or do neither.</summary>
public sealed class LocationUnlockStateCondition : Condition
{
    [NoCycles] public required LocationTemplate locationTemplate;
    public LocationUnlockState state;

    protected override IEnumerable<IUpdatable> Sources => [LocationSources.StateOf(locationTemplate)];

    protected override bool EvaluateNonNegated(Date date) => state switch
    {
        LocationUnlockState.Hidden => locationTemplate.IsHidden,
        LocationUnlockState.Locked => locationTemplate.IsLocked,
        _ => !locationTemplate.IsHidden && !locationTemplate.IsLocked,
    };

    /// <summary>The states in which a place's own conditions can put it.</summary>
    public enum LocationUnlockState { Hidden, Locked, Interactable }
}

/// <summary>A condition that compares the number of places that the shop can go to with a fixed number.</summary>
public sealed class LocationAvailableCountCondition : Condition
{
    public int count;
    public CompareType _compareType = CompareType.Greater;

    protected override IEnumerable<IUpdatable> Sources =>
        [LocationSources.Unlocked, .. LocationTemplate.All.Select(LocationSources.StateOf)];

    protected override bool EvaluateNonNegated(Date date) =>
        Comparisons.Compare(Inventory.Instance.GetAvailableLocationsCount(), count, _compareType);
}

/// <summary>A condition that holds while a place is the one last chosen on the map.</summary>
public sealed class SelectedLocationCondition : Condition
{
    public required LocationTemplate locationTemplate;

    // A choice on the map always leads to another scene.
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => SceneLoader.OnLocationLoadingStateChanged += changed.IgnoreArgument,
            static changed => SceneLoader.OnLocationLoadingStateChanged -= changed.IgnoreArgument),
    ];

    protected override bool EvaluateNonNegated(Date date) =>
        locationTemplate.name.Equals(GameState.Instance.selectedLocation, StringComparison.OrdinalIgnoreCase);
}

/// <summary>
/// A condition that holds while a place's scene is loading or its day is running. Without a place, it holds
/// everywhere else.
/// </summary>
public sealed class CurrentLocationCondition : Condition
{
    public LocationTemplate? locationTemplate;

    protected override IEnumerable<IUpdatable> Sources => [LocationSources.Template];

    protected override bool EvaluateNonNegated(Date date) => Location.Template == locationTemplate;
}

/// <summary>A condition that compares the running day's phase with a fixed one. It is false between days.</summary>
[Kind("LocationState")]
public sealed class LocationStateCondition : Condition
{
    public LocationStateType locationState;
    public CompareType comparison = CompareType.Equal;

    protected override IEnumerable<IUpdatable> Sources => [LocationSources.Arrival, LocationSources.Phase];

    protected override bool EvaluateNonNegated(Date date) =>
        Location.Current is { } day && Comparisons.Compare((int)day.currentState, (int)locationState, comparison);
}

/// <summary>A condition that compares the number of days since the first day of the game with a fixed number.</summary>
public sealed class TimeCondition : DayCondition
{
    public int playedDaysAfterStart;
    public CompareType comparison = CompareType.GreaterEqual;

    /// <summary>Whether only the days finished at the present place count. Between days it is then false.</summary>
    public bool basedOnLocationTime;

    protected override IEnumerable<IUpdatable> Sources =>
        basedOnLocationTime ? [LocationSources.Arrival, LocationSources.Phase] : base.Sources;

    protected override bool EvaluateNonNegated(Date date)
    {
        int? days = basedOnLocationTime ? Location.Current?.Data.daysAtLocation : Date.StartDate.DistanceInDays(date);
        return days is { } count && Comparisons.Compare(count, playedDaysAfterStart, comparison);
    }
}

/// <summary>A condition that holds on the days on which the shop was at a place, or is there now.</summary>
public sealed class LocationVisitedCondition : Condition
{
    public required LocationTemplate visitedLocation;

    protected override IEnumerable<IUpdatable> Sources =>
        [LocationSources.Template, LocationSources.Arrival, Date.Today];

    protected override bool EvaluateNonNegated(Date date)
    {
        if (StatisticsData.Instance.TryGet(date, out var day) && day.GetLocationVisited() == visitedLocation)
            return true;

        return Location.IsOnLocation && date.Equals(Date.Today) && Location.Template == visitedLocation;
    }
}

/// <summary>
/// A condition that holds while the shop is at a place that a character's most important appointment allows.
/// </summary>
public sealed class CharacterAtCurrentLocationCondition : Condition
{
    public required Character character;

    protected override IEnumerable<IUpdatable> Sources => [LocationSources.Template, AppointmentSources.Changed];

    protected override bool EvaluateNonNegated(Date date) =>
        Location.Template is { } here && character.IsCharacterAtLocation(here);
}
