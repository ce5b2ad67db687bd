namespace Game;

/// <summary>Asks about the runs that are kept.</summary>
public abstract class SaveCondition : Condition
{
    public override void Setup(Action changed) => SaveManager.onAvailableSavesChanged += changed;
    public override void Dispose(Action changed) => SaveManager.onAvailableSavesChanged -= changed;
}

public sealed class HasAnySave : SaveCondition
{
    protected override bool EvaluateNonNegated(Date date) => SaveManager.HasAnySave;
}

public sealed class HasSaveSlotActiveSave : SaveCondition
{
    public required int id;

    protected override bool EvaluateNonNegated(Date date) => SaveManager.HasSlotAvailableSave(id);
}

/// <summary>Is the run in this slot being played?</summary>
public sealed class IsCurrentSave : Condition
{
    public required int id;

    protected override bool EvaluateNonNegated(Date date) => GameSave.Instance?.id == id;
}

/// <summary>Did the player choose an empty slot, and begin anew?</summary>
public sealed class CurrentSaveReloadedFromFreshSave : Condition
{
    protected override bool EvaluateNonNegated(Date date) => SaveInitialization.reloadedFromFreshSave;
}

/// <summary>Compares the time that the player has spent with this run.</summary>
public sealed class SaveSlotTotalTimePlayed : Condition
{
    public int seconds;
    public CompareType comparer;

    protected override bool EvaluateNonNegated(Date date) => Comparisons.Compare(GameSave.Instance?.secondsPlayed ?? 0, seconds, comparer);
}

/// <summary>Is the run being saved because the player leaves it?</summary>
public sealed class SavingToQuitOrReload : Condition
{
    public override void Setup(Action changed) => GameInitializerManaged.OnSavingToQuitOrReset += changed;
    public override void Dispose(Action changed) => GameInitializerManaged.OnSavingToQuitOrReset -= changed;

    protected override bool EvaluateNonNegated(Date date) => GameInitializerManaged.savingToQuitOrReset;
}
