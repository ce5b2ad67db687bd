namespace Engine;

/// <summary>Shows which part of something long is seen, and moves it. 0 is its lower or left end.</summary>
public class Scrollbar(string name = "") : ValueControl<float>(name), IDragHandler, IMoveAction
{
    const float Step = 0.1f, LeastLength = 0.08f;

    float grip;                 // where on the thumb the pointer holds it

    public bool IsHorizontal { get; init; }

    /// <summary>How much of the whole is seen.</summary>
    public float Seen { get; set { field = Math.Clamp(value, LeastLength, 1); OnValueChanged(); } } = 1;

    public UIObject? Thumb { get; set { field = value; OnValueChanged(); } }

    public void OnMove(MoveEvent e)
    {
        if (e.Direction == (IsHorizontal ? MoveDirection.Right : MoveDirection.Up)) Value += Step;
        if (e.Direction == (IsHorizontal ? MoveDirection.Left : MoveDirection.Down)) Value -= Step;
    }

    protected override float Restrict(float wanted) => Math.Clamp(wanted, 0, 1);

    protected override void OnValueChanged()
    {
        float start = Value * (1 - Seen);
        if (Thumb is not null) Thumb.Anchor = IsHorizontal ? new(new(start, 0), new(start + Seen, 1)) : new(new(0, start), new(1, start + Seen));
    }

    protected override void OnPointerDown(PointerEvent e)
    {
        float place = Along(e), start = Value * (1 - Seen);
        grip = place >= start && place <= start + Seen ? place - start : Seen / 2;
        Follow(e);
    }

    void IDragHandler.OnDrag(PointerEvent e)
    {
        if (State == ControlState.Pressed) Follow(e);
    }

    void Follow(PointerEvent e)
    {
        if (Seen < 1) Value = (Along(e) - grip) / (1 - Seen);
    }

    float Along(PointerEvent e)
    {
        var place = (FromScreen(e.Position) - Rectangle.Corner) / Rectangle.Size;
        return IsHorizontal ? place.X : place.Y;
    }
}
