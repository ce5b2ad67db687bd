using Engine;

namespace Framework;

/// <summary>The game's horizontal slider: a track, a fill and a handle, movable with any input device.</summary>
public class PaperSlider : Slider
{
    readonly Image track = new("kit/slider-track")
    {
        Anchor = Anchors.Fill, Fit = Fit.Stretch, IsHitTarget = false,
    };
    readonly Image fill = new("kit/slider-fill") { IsHitTarget = false };
    readonly Image handle = new("kit/slider-handle");

    public PaperSlider(string name = "") : base(name)
    {
        Size = new(400, 64);
        FillBar = fill;
        Handle = handle;

        Add(new NavigatableElement { consumesHorizontalMoves = true });
        Add(new UIObject { Anchor = Anchors.StretchHorizontal, Height = 20, Children = [track, fill, handle] });
    }

    /// <summary>A picture of what the slider runs through, such as a range of colours, in place of a fill.</summary>
    public Picture Scale
    {
        init
        {
            track.Picture = value;
            fill.Active = false;
        }
    }

    protected override void OnStateChanged()
    {
        handle.Offset = new(0, State == ControlState.Hover ? 3 : 0);
        handle.LocalScale = new(State == ControlState.Pressed ? 1.08f : 1);
        handle.Active = State != ControlState.Disabled;
    }
}
