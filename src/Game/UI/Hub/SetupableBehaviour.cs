using Engine;

namespace Game;

/// <summary>
/// A part of the interface that is set up before it is seen: below a <see cref="SetUpUiComponents"/> together with the others,
/// also while it is switched off, and anywhere else when it first starts.
/// </summary>
public abstract class SetupableBehaviour : Component
{
    bool setup;

    /// <summary>The highest is set up first and disposed last.</summary>
    protected internal virtual int GetPriority() => 0;

    protected virtual void Setup() { }

    /// <summary>May come twice, and also without a set-up.</summary>
    protected virtual void Dispose() { }

    public void ManuallySetup()
    {
        if (!setup) Setup();
        setup = true;
    }

    public void ManuallyDispose()
    {
        if (setup) Dispose();
        setup = false;
    }

    protected override void OnStarted() => ManuallySetup();
    protected override void OnDestroyed() => Dispose();
}
