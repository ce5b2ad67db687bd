using Engine;

namespace Framework;

/// <summary>A trigger that passes on the firings of another trigger for which a condition holds.</summary>
[Kind("AndCondition")]
public sealed class AndTriggerCondition : TriggerCondition
{
    public required TriggerCondition trigger;
    public Conditional condition = new();

    public override string GetDescription() => trigger.GetDescription();

    protected override void InternalSetup() => trigger.Setup(Check);
    protected override void InternalDisposing() => trigger.Dispose();

    void Check()
    {
        if (condition.Evaluate()) Invoke();
    }
}

/// <summary>A trigger that fires whenever any of several triggers does. The first one describes it.</summary>
public sealed class OnAny : TriggerCondition
{
    public TriggerCondition[] triggers = [];

    public override string GetDescription() => triggers is [var first, ..] ? first.GetDescription() : "";

    protected override void InternalSetup()
    {
        foreach (var trigger in triggers) trigger.Setup(Invoke);
    }

    protected override void InternalDisposing()
    {
        foreach (var trigger in triggers) trigger.Dispose();
    }
}
