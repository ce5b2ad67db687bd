namespace Framework;

/// <summary>Base class of conditions about which saved runs exist.</summary>
public abstract class SaveCondition : Condition
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => SaveManager.onAvailableSavesChanged += changed,
            static changed => SaveManager.onAvailableSavesChanged -= changed),
    ];
}

/// <summary>A condition that holds while the player has at least one saved run.</summary>
public sealed class HasAnySave : SaveCondition
{
    protected override bool EvaluateNonNegated(Date date) => SaveManager.HasAnySave;
}

/// <summary>A condition that holds while a given save slot contains a saved run.</summary>
public sealed class HasSaveSlotActiveSave : SaveCondition
{
    public required int id;

    protected override bool EvaluateNonNegated(Date date) => SaveManager.HasSlotAvailableSave(id);
}

/// <summary>A condition that holds while the loaded run belongs to a given save slot.</summary>
public sealed class IsCurrentSave : Condition
{
    public required int id;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => GameSave.Instance?.id == id;
}

/// <summary>
/// A condition that holds when the loaded run was newly created because the player chose an empty slot.
/// </summary>
public sealed class CurrentSaveReloadedFromFreshSave : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => SaveInitialization.reloadedFromFreshSave;
}

/// <summary>
/// A condition that compares the loaded run's play time, as of its last save, with a number of seconds. It reports no
/// changes.
/// </summary>
public sealed class SaveSlotTotalTimePlayed : Condition
{
    public int seconds;
    public CompareType comparer;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) =>
        Comparisons.Compare(GameSave.Instance?.secondsPlayed ?? 0, seconds, comparer);
}

/// <summary>A condition that holds while the run is being saved before the game quits or restarts.</summary>
public sealed class SavingToQuitOrReload : Condition
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => GameInitializerManaged.OnSavingToQuitOrReset += changed,
            static changed => GameInitializerManaged.OnSavingToQuitOrReset -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) => GameInitializerManaged.savingToQuitOrReset;
}
