namespace Framework;

/// <summary>A trigger that fires whenever a happening is recorded in the run's history.</summary>
public sealed class OnOccurence : TriggerCondition
{
    public required OccurrenceReference _eventReceiver;
    public LocalizedString _description = "Empty";

    /// <summary>
    /// Whether the trigger also fires as soon as it is set up, at each start of the game, if it is on record.
    /// </summary>
    public bool invokeIfPreviouslyOccured = true;

    public override string GetDescription() => _description.GetProperty();

    protected override void InternalSetup()
    {
        ((IUpdatable)_eventReceiver).Setup(Check);
        if (invokeIfPreviouslyOccured) Check();
    }

    protected override void InternalDisposing() => ((IUpdatable)_eventReceiver).Dispose(Check);

    // Also called when the record is cleared.
    void Check()
    {
        if (_eventReceiver.TryGetOccurence(out var occurence) && occurence.HasOccured) Invoke();
    }
}
