namespace Engine;

/// <summary>Shows which part of something long is seen, and moves it. 0 is its lower or left end.</summary>
public class Scrollbar(string name = "") : ValueControl<float>(name), IDragHandler, IMoveAction
{
    const float Step = 0.1f, LeastLength = 0.08f;

    float grip;                 // where on the thumb the pointer holds it

    public bool IsHorizontal { get; init; }

    /// <summary>How much of the whole is seen.</summary>
    public float VisibleFraction { get; set { field = Math.Clamp(value, LeastLength, 1); OnValueChanged(); } } = 1;

    public UIObject? Thumb { get; set { field = value; OnValueChanged(); } }

    public void OnMove(MoveEvent e)
    {
        if (e.Direction == (IsHorizontal ? MoveDirection.Right : MoveDirection.Up)) Value += Step;
        if (e.Direction == (IsHorizontal ? MoveDirection.Left : MoveDirection.Down)) Value -= Step;
    }

    protected override float Constrain(float wanted) => Math.Clamp(wanted, 0, 1);

    protected override void OnValueChanged()
    {
        float start = Value * (1 - VisibleFraction);
        if (Thumb is not null) Thumb.Anchor = IsHorizontal ? new(new(start, 0), new(start + VisibleFraction, 1)) : new(new(0, start), new(1, start + VisibleFraction));
    }

    protected override void OnPointerDown(PointerEvent e)
    {
        float place = Along(e), start = Value * (1 - VisibleFraction);
        grip = place >= start && place <= start + VisibleFraction ? place - start : VisibleFraction / 2;
        Follow(e);
    }

    void IDragHandler.OnDrag(PointerEvent e)
    {
        if (State == ControlState.Pressed) Follow(e);
    }

    void Follow(PointerEvent e)
    {
        if (VisibleFraction < 1) Value = (Along(e) - grip) / (1 - VisibleFraction);
    }

    float Along(PointerEvent e)
    {
        var place = (ScreenToLocal(e.Position) - Rectangle.BottomLeft) / Rectangle.Size;
        return IsHorizontal ? place.X : place.Y;
    }
}
