using Engine;
using Framework;

namespace Game;

/// <summary>The one speech bubble at the foot of the screen in which the player greets a visitor.</summary>
public sealed class VisitorGreetingPlayerBubble : Column
{
    static VisitorGreetingPlayerBubble? instance;

    readonly SpeechCard card = new();
    readonly Column bubble;                     // the card with room for its tail

    public VisitorGreetingPlayerBubble() : base("player's greeting")
    {
        bubble = Add(new Column { Padding = new(0, 0, 0, SpeechCard.TailTip.Y), Active = false, Children = [card] });
        Add(new Registration(this));
    }

    /// <summary>Whether the player's line is on the screen, which lasts until its bubble has folded away.</summary>
    public static bool IsShowing => instance is { bubble.Active: true };

    /// <summary>Shows the player's line of a greeting, if it has one.</summary>
    public static void Show(GreetingState state)
    {
        if (instance is null || state.PlayerTextEmpty) return;

        instance.card.Label.Text = state.GetPlayerText();
        instance.bubble.Unfold();
        UISounds.Play("sound_BubblePop");
    }

    public static void Hide()
    {
        if (IsShowing) instance!.bubble.Fold();
    }

    /// <summary>Makes a bubble the current one while it is active, or destroys it if there already is one.</summary>
    sealed class Registration(VisitorGreetingPlayerBubble greeting) : Component
    {
        protected override void OnEnabled()
        {
            if (instance is null) instance = greeting;
            else greeting.Destroy();
        }

        protected override void OnDisabled()
        {
            greeting.bubble.Active = false;
            if (instance == greeting) instance = null;
        }
    }
}
