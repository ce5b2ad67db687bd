using Engine;
using Framework;

namespace Game;

/// <summary>The one speech bubble at the bottom of the screen in which the player greets a visitor.</summary>
public sealed class VisitorGreetingPlayerBubble : UIObject
{
    static VisitorGreetingPlayerBubble? instance;

    readonly SpeechCard card = new() { Anchor = Anchors.Bottom, Offset = new(0, 56), Active = false };

    public VisitorGreetingPlayerBubble() : base("player's greeting")
    {
        Anchor = Anchors.Fill;
        Add(card);
        Add(new Registration(this));
    }

    /// <summary>Whether the player's line is on the screen, which lasts until its bubble has folded away.</summary>
    public static bool IsShowing => instance is { card.Active: true };

    /// <summary>Shows the player's line of a greeting, if it has one.</summary>
    public static void Show(GreetingState state)
    {
        if (instance is null || state.PlayerTextEmpty) return;

        instance.card.Label.Text = state.GetPlayerText();
        instance.card.Unfold();
        UISounds.Play("sound_BubblePop");
    }

    public static void Hide()
    {
        if (IsShowing) instance!.card.Fold();
    }

    /// <summary>Makes a bubble the current one while it is active, or destroys it if there already is one.</summary>
    sealed class Registration(VisitorGreetingPlayerBubble bubble) : Component
    {
        protected override void OnEnabled()
        {
            if (instance is null) instance = bubble;
            else bubble.Destroy();
        }

        protected override void OnDisabled()
        {
            bubble.card.Active = false;
            if (instance == bubble) instance = null;
        }
    }
}
