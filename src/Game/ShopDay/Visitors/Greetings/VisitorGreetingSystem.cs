using System.Collections;
using Engine;

namespace Game;

/// <summary>
/// Lets the player greet a visitor. The player's line appears on the screen and the visitor answers in a speech bubble,
/// with words that depend on how far the visit has come.
/// </summary>
public sealed class VisitorGreetingSystem(Visitor visitor, LocalDialogBubble bubble) : Component
{
    public GreetingState onHello = new();
    public GreetingState onGoodbye = new();
    public GreetingState onDuringRecommendation = new();

    /// <summary>The seconds of game time for which the bubbles of a greeting stay.</summary>
    public float bubbleShowTime = 1;

    /// <summary>The seconds of game time after a greeting until the visitor can be greeted again.</summary>
    public float clickDelayAfterShow = 0.5f;

    GreetingState currentState = null!;
    bool isShowing, isPlayerSpeaking;

    /// <summary>Greets the visitor, unless a greeting of this or another visitor is still showing.</summary>
    public void OnClicked()
    {
        if (!isShowing && !VisitorGreetingPlayerBubble.IsShowing) StartCoroutine(Greet(currentState));
    }

    /// <summary>Hides the bubbles of this visitor's greeting. The player's line to another visitor stays.</summary>
    public void CloseBubbles()
    {
        bubble.Hide();
        if (isPlayerSpeaking) VisitorGreetingPlayerBubble.Hide();
        isPlayerSpeaking = false;
    }

    protected override void OnCreated()
    {
        currentState = onHello;
        visitor.OnVisitorBeganBrowsing += OnBeganBrowsing;
        visitor.OnVisitorStoppedBrowsing += OnStoppedBrowsing;
    }

    protected override void OnDisabled()
    {
        CloseBubbles();
        isShowing = false;
    }

    protected override void OnDestroyed()
    {
        visitor.OnVisitorBeganBrowsing -= OnBeganBrowsing;
        visitor.OnVisitorStoppedBrowsing -= OnStoppedBrowsing;
    }

    void OnBeganBrowsing() => currentState = onDuringRecommendation;
    void OnStoppedBrowsing() => currentState = onGoodbye;

    IEnumerator Greet(GreetingState state)
    {
        isShowing = true;
        isPlayerSpeaking = !state.PlayerTextEmpty;
        state.localEvent?.Invoke();
        if (!state.responseText.IsKeyNullOrEmpty) bubble.Show(state.GetResponse());
        VisitorGreetingPlayerBubble.Show(state);

        yield return new Seconds(bubbleShowTime);
        CloseBubbles();

        yield return new Seconds(clickDelayAfterShow);
        isShowing = false;
    }
}
