using Engine;

namespace Framework;

/// <summary>The game's vertical scrollbar, invisible while there is nothing to scroll.</summary>
public class PaperScrollbar : Scrollbar
{
    public PaperScrollbar(string name = "") : base(name)
    {
        Width = 20;
        Add(new Image("kit/scroll-track") { Anchor = Anchors.Fill, IsHitTarget = false });
        Thumb = Add(new Image("kit/scroll-thumb") { IsHitTarget = false });
    }

    protected override void OnValueChanged()
    {
        base.OnValueChanged();
        Alpha = VisibleFraction < 1 ? 1 : 0;
    }
}
