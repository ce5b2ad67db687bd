using Engine;

namespace Game;

/// <summary>How far a display has got with revealing a purchase.</summary>
public enum PurchaseDisplayState { Intro, SkippedIntro, Closable }

/// <summary>Base class of the displays that reveal a purchase in a <see cref="PurchaseWindowUIHandler"/>.</summary>
public abstract class PurchaseDisplayBase(string name) : UIObject(name)
{
    public PurchaseDisplayState currentState { get; protected set; }

    /// <summary>Whether the next click closes the window.</summary>
    public bool IsComplete { get; protected set; }

    /// <summary>Begins the reveal, and hands over what does not arrive piece by piece.</summary>
    public virtual void StartState(PurchaseContext context) { }

    /// <summary>Reacts to a click, which skips the reveal to its end.</summary>
    public virtual void UpdateState(PurchaseContext context) { }
}
