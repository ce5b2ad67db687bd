using Engine;

namespace Game;

/// <summary>Raises events when its object is enabled and disabled.</summary>
public sealed class EnableDisableListener : Component, IContentComponent
{
    public event Action? onEnable, onDisable;

    protected override void OnEnabled() => onEnable.InvokeSafely(this);
    protected override void OnDisabled() => onDisable.InvokeSafely(this);
}

/// <summary>Reports the visitors who walk into and out of a trigger volume.</summary>
public sealed class VisitorEntryEventReceiver : Component, IContentComponent
{
    public required Collider volume;

    int visitorCount;

    public event Action? onVistorEnter, onVisitorExit, onFirstVistorEnter, onLastVisitorExit;

    protected override void OnCreated()
    {
        volume.OnTriggerEntered += CountEntry;
        volume.OnTriggerExited += CountExit;
    }

    protected override void OnDestroyed()
    {
        volume.OnTriggerEntered -= CountEntry;
        volume.OnTriggerExited -= CountExit;
    }

    void CountEntry(Collider other)
    {
        if (other.Object.Get<Visitor>() is null) return;

        visitorCount++;
        onVistorEnter.InvokeSafely(this);
        if (visitorCount == 1) onFirstVistorEnter.InvokeSafely(this);
    }

    void CountExit(Collider other)
    {
        if (other.Object.Get<Visitor>() is null) return;

        visitorCount--;
        onVisitorExit.InvokeSafely(this);
        if (visitorCount == 0) onLastVisitorExit.InvokeSafely(this);
    }
}

/// <summary>Shows as many of some objects as a challenge has progressed.</summary>
public sealed class SeashellCollectionManager : Component, IContentComponent
{
    public required Challenge challenge;
    public required SceneObject[] seashells;

    protected override void OnEnabled()
    {
        challenge.onValueUpdated += UpdateShells;
        UpdateShells();
    }

    protected override void OnDisabled() => challenge.onValueUpdated -= UpdateShells;

    void UpdateShells()
    {
        float progress = challenge.GetProgressAbsolute();
        foreach (var (i, seashell) in seashells.Index()) seashell.Active = progress > i;
    }
}
