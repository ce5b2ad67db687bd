using Engine;

namespace Game;

/// <summary>The button of the player's device that does something. Around one that has to be held a ring fills up meanwhile.</summary>
public sealed class ButtonPrompt : UIObject
{
    readonly Label glyph = new() { FontSize = 28, WordWrap = false };
    readonly Image? ring;
    Tween? filling;

    public ButtonPrompt(int action, bool hasRing = false)
    {
        if (hasRing)
        {
            Size = new(64, 64);
            Add(new Image("kit/progress-ring-track") { Anchor = Anchors.Fill, IsHitTarget = false });
            ring = Add(new Image("kit/progress-ring-fill") { Anchor = Anchors.Fill, IsHitTarget = false, FillAmount = 0 });
            ring.FillDirection = FillDirection.Clockwise;
        }
        Add(glyph);
        Show(action);
    }

    public void Show(int action) => glyph.Text = Text.Plain(ActionRichTextTranslator.GetActionName(action));

    /// <summary>Is full when the press counts as a long one.</summary>
    public void StartFill()
    {
        filling?.Stop();
        if (ring is not null) filling = Tween.Run(this, InputPlayer.Instance!.LongPressTime, share => ring.FillAmount = share);
    }

    public void ResetFill()
    {
        filling?.Stop();
        if (ring is not null) ring.FillAmount = 0;
    }
}
