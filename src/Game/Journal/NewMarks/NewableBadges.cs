using Engine;
using Framework;

namespace Game;

/// <summary>A badge component that shows while one place is marked as new.</summary>
public sealed class NewableLocation : INewableToggle<LocationTemplate>
{
    public NewableLocation(LocationTemplate? location = null) => Setup(location);
}

/// <summary>A badge component that shows while an event asset is marked as new, until that event next fires.</summary>
public sealed class ScriptableEventToggle : INewableToggle<ScriptableEvent>, IContentComponent
{
    public required ScriptableEvent _event;

    ScriptableEvent? awaitedEvent;

    protected override void OnCreated() => Setup(_event);

    protected override void AdjustNewness(bool isNew)
    {
        Await(isNew ? Source : null);
        base.AdjustNewness(isNew);
    }

    protected override void OnDestroyed() => Await(null);

    void Await(ScriptableEvent? scriptableEvent)
    {
        awaitedEvent?.RemoveListener(MarkThisAsNotNew);
        awaitedEvent = scriptableEvent;
        awaitedEvent?.AddListener(MarkThisAsNotNew);
    }
}

/// <summary>A badge component that shows while one challenge is marked as new.</summary>
public sealed class NewableChallenge : INewableToggle<Challenge>
{
    public NewableChallenge(Challenge? challenge = null) => Setup(challenge);
}
