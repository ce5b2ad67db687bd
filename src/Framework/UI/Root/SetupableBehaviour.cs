using Engine;

namespace Framework;

/// <summary>
/// Base class of UI components with explicit set-up and tear-down. Below a <see cref="SetUpUiComponents"/> the set-up
/// runs when that root is created, even on inactive objects; elsewhere it runs when the component first starts.
/// </summary>
public abstract class SetupableBehaviour : Component
{
    bool setup;

    /// <summary>
    /// Returns the set-up priority of a UI component. Higher priorities are set up earlier and disposed later.
    /// </summary>
    protected internal virtual int GetPriority() => 0;

    protected virtual void Setup() { }

    /// <summary>Undoes the set-up of a UI component. Must tolerate being called twice, or without a set-up.</summary>
    protected virtual void Dispose() { }

    /// <summary>Runs the set-up of a UI component now, unless it has already succeeded.</summary>
    public void ManuallySetup()
    {
        if (!setup) Setup();
        setup = true;
    }

    /// <summary>Runs the tear-down of a UI component now, if the component is set up.</summary>
    public void ManuallyDispose()
    {
        if (setup) Dispose();
        setup = false;
    }

    protected override void OnStarted() => ManuallySetup();
    protected override void OnDestroyed() => Dispose();
}
