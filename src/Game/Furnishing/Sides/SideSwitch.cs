using Engine;
using Framework;

namespace Game;

/// <summary>
/// The plate with which the player looks at the wagon from the inside or the outside. It also follows when a filter or
/// a thing of the other side turns the view.
/// </summary>
public sealed class SideSwitch : HudPlate
{
    const string InsideKey = "Furnish_Inside", OutsideKey = "Furnish_Outside";

    readonly SideToggle toggle;
    readonly NameText inside, outside;

    public SideSwitch() : this(
        new NameText(Text.Key(InsideKey)) { FontSize = 28, WordWrap = false }, new SideToggle(),
        new NameText(Text.Key(OutsideKey)) { FontSize = 28, WordWrap = false })
    {
    }

    SideSwitch(NameText inside, SideToggle toggle, NameText outside) : base(
        CreateSide(() => toggle.Turn(isOn: true), CreateIcon("icons/indoor"), inside), toggle,
        CreateSide(() => toggle.Turn(isOn: false), outside, CreateIcon("icons/outdoor")),
        new ButtonPrompt(InputActionIds.ToggleInside))
    {
        this.inside = inside;
        this.outside = outside;
        this.toggle = toggle;
        toggle.Add(new HotkeySubmitBehaviour(InputActionIds.ToggleInside));
        Add(new IndoorOutdoorMaskUIToggleComponent(toggle)
        {
            onOn = () => Highlight(inside, outside),
            onOff = () => Highlight(outside, inside),
        });
    }

    /// <summary>Shows one side of the wagon.</summary>
    public void Show(bool isIndoor) => toggle.IsOn = isIndoor;

    /// <summary>Creates the name and the icon of a side, which can be pressed as well as the knob.</summary>
    static Button CreateSide(Action show, params UIObject[] content) => new()
    {
        OnSubmit = show,
        Children = [new Row { Anchor = Anchors.Fill, Align = Anchors.Centre, Spacing = 12, Children = content }],
    };

    static void Highlight(Label shown, Label other)
    {
        shown.Colour = UIColours.Ink;
        other.Colour = UIColours.SoftInk;
    }

    /// <summary>A knob that slides between two sides of equal rank. On is the left one.</summary>
    sealed class SideToggle : AudibleToggle
    {
        const float TrackHeight = 20, KnobWidth = 42;

        float knobPosition;                     // 0 is left, 1 is right

        public SideToggle() : base("Side")
        {
            Size = new(96, 56);
            IsOn = true;
        }

        public void Turn(bool isOn)
        {
            if (IsOn != isOn) Submit();
        }

        protected override void OnValueChanged()
        {
            float from = knobPosition;
            float to = IsOn ? 0 : 1;
            Tween.Run(
                this, IsActiveInWorld ? UIMotion.ReleaseSeconds : 0,
                progress => SetAndRedraw(ref knobPosition, float.Lerp(from, to, progress)), Easing.OutCubic);
        }

        protected override void Draw(UIBatcher batcher)
        {
            var bounds = Rectangle;
            var track = new Rectangle(bounds.X, bounds.Centre.Y - TrackHeight / 2, bounds.Width, TrackHeight);
            var knob = bounds with { X = bounds.X + (bounds.Width - KnobWidth) * knobPosition, Width = KnobWidth };
            batcher.Draw("kit/slider-track", track, Tint);
            batcher.Draw("kit/slider-handle", knob, Tint);
        }
    }
}
