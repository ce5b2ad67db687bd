using Framework;

namespace Game;

/// <summary>A trigger that fires when the player finds a clue.</summary>
public sealed class OnAnyClueFound : TriggerCondition
{
    public override string GetDescription() => "On_Clue_Found".Localize();

    protected override void InternalSetup() => Clue.OnClueFound += OnClueFound;
    protected override void InternalDisposing() => Clue.OnClueFound -= OnClueFound;

    void OnClueFound(Clue clue) => Invoke();
}
