using Engine;
using Framework;

namespace Game;

/// <summary>
/// Plays the sale sequence of one visitor at a time. Its object is active only while it does, and its
/// <see cref="SaleBubbleTimeline"/> decides when the sequence advances.
/// </summary>
public sealed class SaleBubble : Component
{
    public required SaleBubbleVisualization saleBubbleVisualization;

    /// <summary>The condition under which the player can accept the bubble's offer of advice.</summary>
    public required ScriptableConditionContainer canRequest;

    /// <summary>
    /// The condition under which the sale point opens this bubble. One that has just closed serves whoever waits in any
    /// case.
    /// </summary>
    public Conditional isAvailableCondition = new();

    /// <summary>The sale point that last opened the bubble.</summary>
    public SaleManager myManager = null!;

    Action? onComplete;

    /// <summary>The sale sequence that the bubble is playing, or null while it is closed.</summary>
    public SaleContext? Context { get; private set; }

    public bool IsOpen => Context is not null;

    /// <summary>Whether the bubble is closed and its condition allows it to be handed out.</summary>
    public bool IsAvailable => !IsOpen && isAvailableCondition.Evaluate();

    /// <summary>Starts watching the condition under which the bubble is handed out.</summary>
    /// <param name="onAvailable">Called whenever the condition comes to hold, and at once if it does.</param>
    public void Setup(Action onAvailable) => isAvailableCondition.Setup(isAvailable =>
    {
        if (isAvailable) onAvailable();
    });

    /// <summary>Stops watching the condition under which the bubble is handed out.</summary>
    public void Dispose() => isAvailableCondition.Dispose();

    /// <summary>Opens the bubble for a visitor and starts the first sale test.</summary>
    /// <param name="onComplete">Called when the bubble has closed again.</param>
    public void Init(Visitor visitor, Action? onComplete)
    {
        this.onComplete = onComplete;
        Context = SaleContext.Get();
        Context.Bubble = this;
        Context.Template = visitor.Template;
        Context.Instance = visitor;

        saleBubbleVisualization.SetCharacterIcon(visitor.Template.visitorArchetype?.GetSprite());
        saleBubbleVisualization.Init(visitor);
        Object.Active = true;

        Context.Enter(Context.GetSalesTest());
        ScriptableEvent.TryInvoke("event_OnBubbleOpened");
    }

    /// <summary>Gives the current step of the sale sequence one ping.</summary>
    public void CheckForSale()
    {
        if (Context?.State is { } state) state.UpdateState(Context);
        else Log.Warning($"{Object.Name} is missing context, will not update this state.");
    }

    /// <summary>Accepts the bubble's offer of advice, if it shows one and accepting is allowed now.</summary>
    public void RequestRecommendation()
    {
        if (!canRequest.isTrue) return;

        if (Context?.State is not { } state)
            Log.Warning($"{Object.Name} is missing context, will not Request a Recommendation.");
        else if (saleBubbleVisualization.IsOfferWaiting)
            state.UpdateState(Context);
    }

    /// <summary>Closes the bubble, lets its visitor go on, and returns the bubble to its sale point.</summary>
    public void TurnOff()
    {
        if (!IsOpen) return;

        saleBubbleVisualization.TurnOffVisualization();
        Object.Active = false;
        ReleaseContext();

        // From now on, the event and the callback may open this bubble for somebody else.
        var manager = myManager;
        var callback = onComplete;
        onComplete = null;
        ScriptableEvent.TryInvoke("event_OnBubbleClosed");
        callback.InvokeSafely(this);
        manager.ReturnBubble(this);
    }

    protected override void OnDestroyed()
    {
        Dispose();
        ReleaseContext();
    }

    void ReleaseContext()
    {
        Context?.Release();
        Context = null;
    }
}
