using Engine;

namespace Framework;

/// <summary>An asset that runs a gameplay effect while a condition holds, such as that of a season.</summary>
public sealed class ContentGameplayEffect : Asset, IContentAtom, ISetupableAtom, ITooltip, IGameplayEffect
{
    public const string OC_STARTED = "Started", OC_STOPPED = "Stopped", OC_WHILE_ACTIVE = "While Active";

    public Conditional condition = new();
    public GameplayEffect gameplayEffect = new();

    /// <summary>Whether each start and stop is recorded in the run's history.</summary>
    public bool logOccurrence;

    bool isActive;

    public bool IsAvailable => condition.Evaluate();

    public void Setup() => condition.Setup(SetActive);

    public TooltipData GetTooltipData() => gameplayEffect.GetTooltipData();
    public GameplayEffect Get() => gameplayEffect;

    void SetActive(bool shouldRun)
    {
        if (shouldRun == isActive) return;

        isActive = shouldRun;
        if (shouldRun) gameplayEffect.Start(this);
        else gameplayEffect.Dispose();

        if (logOccurrence) RecordOccurrences();
    }

    void RecordOccurrences()
    {
        this.SetOccured(isActive ? OC_STARTED : OC_STOPPED);
        if (isActive) this.SetOccuredNonPersistent(OC_WHILE_ACTIVE);
        else this.ResetOccured(OC_WHILE_ACTIVE);
    }
}
