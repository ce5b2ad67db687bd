using Framework;

namespace Game;

/// <summary>A trigger that fires when a shop day has finished, before the date advances.</summary>
public sealed class OnEndOfDay : TriggerCondition
{
    public override string GetDescription() => "Condition_On_End_Of_Day".Localize();

    protected override void InternalSetup() => Location.OnLocationStopped += Invoke;
    protected override void InternalDisposing() => Location.OnLocationStopped -= Invoke;
}

/// <summary>A trigger that fires when somebody comes to the shop by word of mouth.</summary>
public sealed class OnWordOfMouth : TriggerCondition
{
    public override string GetDescription() => "Condition_On_WOM".Localize();

    protected override void InternalSetup() => Location.WordOfMouthInvoked += Pass;
    protected override void InternalDisposing() => Location.WordOfMouthInvoked -= Pass;

    void Pass(VisitorTemplate visitor) => Invoke();
}
