/*
 * Draws the controls that are switched, ticked, dragged or scrolled. AudibleToggle adds focus and
 * a sound to Submit, and its two subclasses paint themselves in Draw, asking for a redraw when
 * their value or state changes. The slider and the scroll bar are put together from child images
 * instead, which they hand to their base classes as FillBar, Handle and Thumb.
 */
using Engine;

namespace Game;

/// <summary>All that can be off or on sounds alike.</summary>
public abstract class AudibleToggle : Toggle
{
    protected AudibleToggle(string name) : base(name) => Add(new NavigatableElement());

    protected override void Submit()
    {
        // The base class handles the press first, so that IsOn already has its new value when the
        // sound is picked.
        base.Submit();
        InterfaceSounds.Play(IsOn ? "sound_ToggleOn" : "sound_ToggleOff");
    }
}

/// <summary>A piece of card that slides across a slot.</summary>
public class PaperToggle : AudibleToggle
{
    const float Way = 48;

    Tween? motion;
    /// <summary>
    /// How far the knob has slid, from 0 for off to 1 for on; during a slide it lies in between and
    /// differs from IsOn.
    /// </summary>
    float share;

    public PaperToggle(string name = "") : base(name) => Size = new(104, 52);

    protected override void OnStateChanged() => RequestRedraw();

    protected override void OnValueChanged()
    {
        // Starts from where the knob is now, so a toggle switched off at 0.6 slides from 0.6 to 0
        // without a jump.
        float from = share, to = IsOn ? 1 : 0;
        motion?.Stop();
        // A toggle that is not active in the world takes its end position at once.
        if (IsActiveInWorld) motion = Tween.Run(this, UIMotion.ReleaseSeconds, step => Slide(float.Lerp(from, to, step)), Easing.OutCubic);
        else Slide(to);
    }

    protected override void DrawAllStates(UIBatcher painter)
    {
        Draw(painter);
        // Draw leaves this picture out while share is 0, so it is drawn here regardless.
        painter.Draw("kit/toggle-on", Rectangle, Colour.White);
    }

    protected override void Draw(UIBatcher painter)
    {
        var place = Rectangle;
        var tint = Colour.White with { A = State == ControlState.Disabled ? 0.5f : 1 };
        painter.Draw("kit/toggle-off", place, tint);
        // The on picture fades in over the off picture: halfway, a disabled toggle draws it at 0.5
        // * 0.5 = 0.25, with the knob 24 along its way of 48.
        if (share > 0) painter.Draw("kit/toggle-on", place, tint with { A = tint.A * share });
        painter.Draw("kit/toggle-knob", place with { X = place.X + Way * share, Y = place.Y + (State == ControlState.Hover ? 2 : 0) }, tint);
    }

    void Slide(float to)
    {
        share = to;
        RequestRedraw();
    }
}

/// <summary>A box to tick.</summary>
public class CheckBox : AudibleToggle
{
    public CheckBox(string name = "") : base(name) => Size = new(48, 48);

    protected override void OnStateChanged() => RequestRedraw();
    protected override void OnValueChanged() => RequestRedraw();

    protected override void DrawAllStates(UIBatcher painter)
    {
        painter.Draw("kit/check-on", Rectangle, Colour.White);
        painter.Draw("kit/check-off", Rectangle, Colour.White);
    }

    protected override void Draw(UIBatcher painter) =>
        painter.Draw(IsOn ? "kit/check-on" : "kit/check-off", Rectangle, Colour.White with { A = State == ControlState.Disabled ? 0.5f : 1 });
}

/// <summary>A tab to pull along a slot.</summary>
public class PaperSlider : Slider
{
    /// <summary>
    /// Kept in a field because OnStateChanged lifts it on hover, enlarges it on press and hides it
    /// when disabled.
    /// </summary>
    readonly Image handle = new("kit/slider-handle") { IsHitTarget = false };

    public PaperSlider(string name = "") : base(name)
    {
        Size = new(400, 64);
        Add(new NavigatableElement { consumesHorizontalMoves = true });
        Add(new UIObject
        {
            Anchor = Anchors.StretchHorizontal, Height = 20,
            Children =
            [
                new Image("kit/slider-track") { Anchor = Anchors.Fill, IsHitTarget = false },
                FillBar = new Image("kit/slider-fill") { IsHitTarget = false },
                Handle = handle,
            ],
        });
    }

    protected override void OnStateChanged()
    {
        handle.Offset = new(0, State == ControlState.Hover ? 3 : 0);
        handle.LocalScale = new(State == ControlState.Pressed ? 1.08f : 1);
        handle.Active = State != ControlState.Disabled;
    }
}

public class PaperScrollbar : Scrollbar
{
    public PaperScrollbar(string name = "") : base(name)
    {
        Width = 20;
        Add(new Image("kit/scroll-track") { Anchor = Anchors.Fill, IsHitTarget = false });
        Thumb = Add(new Image("kit/scroll-thumb") { IsHitTarget = false });
    }

    /// <summary>It is there only when there is something to scroll.</summary>
    protected override void OnValueChanged()
    {
        base.OnValueChanged();
        // Half the content in view gives 0.5 and shows the bar; 1 means that everything fits. Only
        // the opacity changes, so the bar remains active.
        Alpha = VisibleFraction < 1 ? 1 : 0;
    }
}
