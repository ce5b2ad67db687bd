using Engine;
using Framework;

namespace Game;

/// <summary>The empty place behind the player's layouts. Pressing it keeps the present one.</summary>
sealed class KeepLayoutButton : PaperButton
{
    public KeepLayoutButton() : base("KeepLayout")
    {
        Size = new(232, 172);
        this.Navigatable.ignoresRepeatedSubmit = true;
        Add(new Column
        {
            Anchor = Anchors.Fill, Align = Anchors.Centre, Spacing = 14, Padding = new(12, 24),
            Children =
            [
                new Image("icons/add") { Size = new(56, 56), IsHitTarget = false },
                new NameText(Text.Key("Layouts_Keep")) { FontSize = 26, Align = Anchors.Top },
            ],
        });
    }

    protected override string PressSound => "sound_Stamp";

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        RequestRedraw();
    }

    protected override void Draw(UIBatcher batcher) =>
        batcher.Draw(State is ControlState.Normal ? "kit/coupon" : "kit/coupon-hover", Rectangle, Colour.White);

    protected override void DrawAllStates(UIBatcher batcher)
    {
        batcher.Draw("kit/coupon", Rectangle, Colour.White);
        batcher.Draw("kit/coupon-hover", Rectangle, Colour.White);
    }
}
