using Engine;

namespace Framework;

/// <summary>Base class of the game's toggles: adds keyboard and gamepad navigation, and on and off sounds.</summary>
public abstract class AudibleToggle : Toggle
{
    protected AudibleToggle(string name) : base(name) => Add(new NavigatableElement());

    /// <summary>The colour that a toggle's pictures are multiplied by: half transparent while it is disabled.</summary>
    protected Colour Tint => Colour.White with { A = State == ControlState.Disabled ? 0.5f : 1 };

    protected override void OnStateChanged()
    {
        UISounds.PlayHover(State);
        RequestRedraw();
    }

    protected override void Submit()
    {
        base.Submit();
        UISounds.Play(IsOn ? "sound_ToggleOn" : "sound_ToggleOff");
    }
}

/// <summary>An on/off switch with a knob that slides from side to side.</summary>
public class PaperToggle : AudibleToggle
{
    const float KnobTravel = 48, KnobHoverLift = 2;

    Tween? knobTween;
    float knobPosition;         // 0 is off, 1 is on

    public PaperToggle(string name = "") : base(name) => Size = new(104, 52);

    protected override void OnValueChanged()
    {
        float from = knobPosition;
        float to = IsOn ? 1 : 0;
        knobTween?.Stop();
        if (!IsActiveInWorld)
        {
            MoveKnob(to);
            return;
        }

        knobTween = Tween.Run(
            this, UIMotion.ReleaseSeconds, progress => MoveKnob(float.Lerp(from, to, progress)), Easing.OutCubic);
    }

    protected override void DrawAllStates(UIBatcher batcher)
    {
        Draw(batcher);
        batcher.Draw("kit/toggle-on", Rectangle, Colour.White);
    }

    protected override void Draw(UIBatcher batcher)
    {
        var bounds = Rectangle;
        batcher.Draw("kit/toggle-off", bounds, Tint);
        if (knobPosition > 0) batcher.Draw("kit/toggle-on", bounds, Tint with { A = Tint.A * knobPosition });

        float lift = State == ControlState.Hover ? KnobHoverLift : 0;
        var knobBounds = bounds with { X = bounds.X + KnobTravel * knobPosition, Y = bounds.Y + lift };
        batcher.Draw("kit/toggle-knob", knobBounds, Tint);
    }

    void MoveKnob(float position) => SetAndRedraw(ref knobPosition, position);
}
