using Engine;

namespace Game;

/// <summary>The button of the player's device that does something. Around one that has to be held a ring fills up meanwhile.</summary>
public sealed class ButtonSign : UIObject
{
    readonly Label glyph = new() { FontSize = 28, Wraps = false };
    readonly Image? ring;
    Tween? filling;

    public ButtonSign(int action, bool hasRing = false)
    {
        if (hasRing)
        {
            Size = new(64, 64);
            Add(new Image("kit/progress-ring-track") { Anchor = Anchors.Fill, CatchesPointer = false });
            ring = Add(new Image("kit/progress-ring-fill") { Anchor = Anchors.Fill, CatchesPointer = false, Fill = 0 });
            ring.FillDirection = FillDirection.Clockwise;
        }
        Add(glyph);
        Show(action);
    }

    public void Show(int action) => glyph.Text = ActionRichTextTranslator.GetActionName(action);

    /// <summary>Is full when the press counts as a long one.</summary>
    public void StartFill()
    {
        filling?.Stop();
        if (ring is not null) filling = Tween.Run(this, InputPlayer.Instance!.LongPressTime, share => ring.Fill = share);
    }

    public void ResetFill()
    {
        filling?.Stop();
        if (ring is not null) ring.Fill = 0;
    }
}
