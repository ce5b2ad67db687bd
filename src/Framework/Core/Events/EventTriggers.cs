namespace Framework;

/// <summary>A trigger that fires with a global event asset.</summary>
public sealed class OnEvent : TriggerCondition
{
    public required ScriptableEvent _eventReceiver;
    public LocalizedString _description = "Empty";

    public override string GetDescription() => _description.GetProperty();

    protected override void InternalSetup() => _eventReceiver.AddListener(Invoke);
    protected override void InternalDisposing() => _eventReceiver.RemoveListener(Invoke);
}

/// <summary>A trigger that fires whenever a global toggle is switched on, off or either way.</summary>
public sealed class OnToggleChanged : TriggerCondition
{
    public required ScriptableToggle toggle;

    /// <summary>The switches at which the trigger fires.</summary>
    public bool onOn = true, onOff = true;

    /// <summary>Returns a text for developers. The player never gets to see this trigger.</summary>
    public override string GetDescription() => "When toggle changes";

    protected override void InternalSetup() => toggle.OnStateChanged += Check;
    protected override void InternalDisposing() => toggle.OnStateChanged -= Check;

    void Check(bool isOn)
    {
        if (isOn ? onOn : onOff) Invoke();
    }
}
