using Engine;
using Framework;

namespace Game;

/// <summary>The UI layer of a location that holds the speech bubbles of characters and of the player.</summary>
public sealed class SpeechBubbleLayer : UIObject
{
    public SpeechBubbleLayer() : base("speech bubbles")
    {
        Anchor = Anchors.Fill;
        Add(new LocalBubblePool(LocalDialogBubbleType.Dialog, static () => new SpeechBubbleDisplay())).Prewarm(2);
        Add(new VisitorGreetingPlayerBubble());
    }
}
