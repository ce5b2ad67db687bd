using Engine;

namespace Framework;

/// <summary>
/// Base class of full-screen UI roots, such as the map screen or a menu. A screen is created inactive with the rest of
/// the UI and activated when needed.
/// </summary>
public abstract class LocalUIManager : UIObject
{
    protected LocalUIManager(string name) : base(name)
    {
        Anchor = Anchors.Fill;
        Active = false;
        Add(new LifecycleRelay(this));
    }

    /// <summary>Sets up a screen. Called once when the UI is created, even if the screen is inactive.</summary>
    protected virtual void Setup() { }

    /// <summary>Undoes the screen's set-up. Must tolerate being called twice, or without a set-up.</summary>
    protected virtual void Dispose() { }

    /// <summary>Called each time the screen is activated.</summary>
    protected virtual void OnShown() { }

    /// <summary>Called each time the screen is deactivated.</summary>
    protected virtual void OnHidden() { }

    /// <summary>Forwards component lifecycle callbacks to a screen, which is not a component itself.</summary>
    sealed class LifecycleRelay(LocalUIManager screen) : SetupableBehaviour
    {
        protected override void Setup() => screen.Setup();
        protected override void Dispose() => screen.Dispose();
        protected override void OnEnabled() => screen.OnShown();
        protected override void OnDisabled() => screen.OnHidden();
    }
}
