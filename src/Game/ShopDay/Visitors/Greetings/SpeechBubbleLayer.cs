using Engine;
using Framework;

namespace Game;

/// <summary>The UI layer of a place that holds the speech bubbles of characters.</summary>
public sealed class SpeechBubbleLayer : UIObject
{
    public SpeechBubbleLayer() : base("speech bubbles")
    {
        Anchor = Anchors.Fill;
        Add(new LocalBubblePool(LocalDialogBubbleType.Dialog, static () => new SpeechBubbleDisplay())).Prewarm(2);
    }
}
