namespace Framework;

/// <summary>A trigger that fires once in every frame, after all updates.</summary>
public sealed class OnLateUpdate : TriggerCondition
{
    /// <summary>Returns a text for developers. The player never gets to see this trigger.</summary>
    public override string GetDescription() => "Every Frame";

    protected override void InternalSetup() => GameInitializerManaged.OnLateUpdate += Invoke;
    protected override void InternalDisposing() => GameInitializerManaged.OnLateUpdate -= Invoke;
}
