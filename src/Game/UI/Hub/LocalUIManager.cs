using Engine;

namespace Game;

/// <summary>A whole screen. It lies in the interface from the start on and is switched on when it is wanted.</summary>
public abstract class LocalUIManager : UIObject
{
    protected LocalUIManager(string name) : base(name)
    {
        (Anchor, Active) = (Anchors.Fill, false);
        Add(new Life(this));
    }

    /// <summary>Once, when the interface is there, also while the screen is switched off.</summary>
    protected virtual void Setup() { }

    /// <summary>May come twice, and also without a set-up.</summary>
    protected virtual void Dispose() { }

    /// <summary>Every time the screen is switched on.</summary>
    protected virtual void OnShown() { }
    protected virtual void OnHidden() { }

    sealed class Life(LocalUIManager screen) : SetupableBehaviour
    {
        protected override void Setup() => screen.Setup();
        protected override void Dispose() => screen.Dispose();
        protected override void OnEnabled() => screen.OnShown();
        protected override void OnDisabled() => screen.OnHidden();
    }
}
