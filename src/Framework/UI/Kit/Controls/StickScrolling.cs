using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// Scrolls a list up and down with the right stick, or with W and S, as long as its screen has the input. It is for
/// lists whose rows cannot have the focus.
/// </summary>
public sealed class StickScrolling(PaperList list) : Component
{
    const float Speed = 1000;                   // canvas units a second

    protected override void OnUpdate()
    {
        float axis = InputPlayer.Instance![InputActionIds.ViewY].Axis;
        float range = list.Rows.Height - list.View.Height;
        if (axis == 0 || range <= 0 || !ModalStack.AcceptsInput(list)) return;

        float way = axis * Speed * Clock.UnscaledDelta / range;
        list.View.NormalizedPosition += new Vector2(0, way);
    }
}
