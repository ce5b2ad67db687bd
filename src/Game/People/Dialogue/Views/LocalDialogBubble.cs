using Engine;
using Framework;

namespace Game;

/// <summary>Shows words in a speech bubble that follows this component's object on screen.</summary>
public sealed class LocalDialogBubble : Component
{
    public float scale = 1;

    LocalBubbleDisplay? display;
    TransformViewportPositionProvider? positionProvider;

    public event Action? onAppear, onDisappear;

    /// <summary>
    /// Shows a text, in a new bubble or in the one that is open. Without a bubble pool nothing appears.
    /// </summary>
    public void Show(Text text, bool skipReveal = false)
    {
        if (!IsHoldingDisplay())
        {
            positionProvider ??= new() { transform = Object };
            display = LocalBubblePool.Get(positionProvider, LocalDialogBubbleType.Dialog, scale);
            onAppear.InvokeSafely(this);
        }
        display?.Show(text, skipReveal);
    }

    /// <summary>Closes the speech bubble, if one is open.</summary>
    public void Hide()
    {
        if (display is null) return;

        if (IsHoldingDisplay()) LocalBubblePool.Return(display);
        display = null;
        onDisappear.InvokeSafely(this);
    }

    // A display returns to its pool by itself when the camera is gone, and may then be lent to someone else.
    bool IsHoldingDisplay() => display is { IsDestroyed: false, Active: true } held
        && held.PositionProvider == positionProvider;
}
