using Engine;

namespace Game;

/// <summary>How far a display has got with revealing a purchase.</summary>
public enum PurchaseDisplayState { Intro, SkippedIntro, Closable }

/// <summary>
/// Base class of the displays that reveal a purchase on the card of a <see cref="PurchaseWindowUIHandler"/>, and hand
/// it over. Whatever a display has not handed over by the time it goes away arrives then.
/// </summary>
public abstract class PurchaseDisplayBase : UIObject
{
    /// <summary>The distance from the display's lower edge to the top of the plank on which things stand.</summary>
    public const float PlankTop = 8;

    protected PurchaseDisplayBase(string name) : base(name)
    {
        Anchor = Anchors.Fill;
        Add(new Finisher(this));
    }

    public PurchaseDisplayState currentState { get; protected set; }

    /// <summary>Whether the reveal is over, so that the next press closes the window.</summary>
    public bool IsComplete { get; protected set; }

    /// <summary>What stands in the foot of the card.</summary>
    public Row Caption { get; } = new("Caption") { Spacing = 24, Align = Anchors.Left };

    /// <summary>The purchase that is revealed. Set once the reveal has begun.</summary>
    protected PurchaseContext? Context { get; private set; }

    /// <summary>
    /// Fills the hidden display with all that the reveal of an offer can show, so that it can be rasterized ahead of
    /// time.
    /// </summary>
    public abstract void Prepare(PurchasableObjectInstance offer);

    /// <summary>Begins the reveal.</summary>
    public virtual void StartState(PurchaseContext context) => Context = context;

    /// <summary>Reacts to a press of the player, which skips the reveal to its end.</summary>
    public virtual void UpdateState(PurchaseContext context) { }

    /// <summary>Hands over the rest when the display goes away: closed, hidden with its screen, or destroyed.</summary>
    sealed class Finisher(PurchaseDisplayBase display) : Component
    {
        protected override void OnDisabled() => display.Context?.delivery.HandOverRest();
    }
}
