namespace Framework;

/// <summary>A trigger that fires whenever the date changes.</summary>
public sealed class OnNewDay : TriggerCondition
{
    public override string GetDescription() => "Condition_On_New_Day".Localize();

    protected override void InternalSetup() => Date.Today.AddListener(Invoke);
    protected override void InternalDisposing() => Date.Today.RemoveListener(Invoke);
}
