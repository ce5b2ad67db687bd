namespace Engine;

/// <summary>A scrollbar with a draggable thumb. Its value runs from 0 (bottom or left) to 1 (top or right).</summary>
public class Scrollbar(string name = "") : ValueControl<float>(name), IDragHandler, IMoveAction
{
    const float Step = 0.1f;
    const float MinThumbLength = 0.08f;     // fraction of the track

    float grabOffset;                       // from the thumb's start to the pointer, as a fraction of the track

    public bool IsHorizontal { get; init; }

    /// <summary>The fraction of the scrolled content that is visible, which sets the length of the thumb.</summary>
    public float VisibleFraction
    {
        get;
        set => SetAndRefresh(ref field, Math.Clamp(value, MinThumbLength, 1));
    } = 1;

    public UIObject? Thumb { get; set => SetAndRefresh(ref field, value); }

    float ThumbStart => Value * (1 - VisibleFraction);
    float ThumbEnd => ThumbStart + VisibleFraction;

    public void OnMove(MoveEvent e)
    {
        if (e.Direction == (IsHorizontal ? MoveDirection.Right : MoveDirection.Up)) Value += Step;
        if (e.Direction == (IsHorizontal ? MoveDirection.Left : MoveDirection.Down)) Value -= Step;
    }

    protected override float Constrain(float value) => Math.Clamp(value, 0, 1);

    protected override void OnValueChanged()
    {
        Thumb?.Anchor = IsHorizontal
            ? new(new(ThumbStart, 0), new(ThumbEnd, 1))
            : new(new(0, ThumbStart), new(1, ThumbEnd));
    }

    protected override void OnPointerDown(PointerEvent e)
    {
        float position = PositionOnTrack(e);
        bool isOnThumb = position >= ThumbStart && position <= ThumbEnd;
        grabOffset = isOnThumb ? position - ThumbStart : VisibleFraction / 2;
        FollowPointer(e);
    }

    void IDragHandler.OnDrag(PointerEvent e)
    {
        if (State == ControlState.Pressed) FollowPointer(e);
    }

    void FollowPointer(PointerEvent e)
    {
        if (VisibleFraction < 1) Value = (PositionOnTrack(e) - grabOffset) / (1 - VisibleFraction);
    }

    float PositionOnTrack(PointerEvent e)
    {
        var normalized = Rectangle.ToNormalized(ScreenToLocal(e.Position));
        return IsHorizontal ? normalized.X : normalized.Y;
    }
}
