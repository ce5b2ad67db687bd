namespace Framework;

/// <summary>A trigger that fires whenever a condition comes true, and at once if it holds already.</summary>
public sealed class OnConditional : TriggerCondition
{
    public Conditional conditional = new();
    public LocalizedString description = "Empty";

    public override string GetDescription() => description.GetProperty();

    protected override void InternalSetup() => conditional.Setup(Check);
    protected override void InternalDisposing() => conditional.Dispose();

    void Check(bool holds)
    {
        if (holds) Invoke();
    }
}
