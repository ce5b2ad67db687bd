namespace Engine;

/// <summary>A value between two ends, set by pulling a handle along a line: to the right, or upwards.</summary>
public class Slider(string name = "") : ValueControl<float>(name), IDragHandler, IMoveAction
{
    const float StepsOverall = 10;

    public float Min { get; set { field = value; Refresh(); } }
    public float Max { get; set { field = value; Refresh(); } } = 1;
    public bool WholeNumbers { get; set { field = value; Refresh(); } }
    public bool IsVertical { get; init; }

    /// <summary>Moves along the line with the value.</summary>
    public UIObject? Handle { get; set { field = value; OnValueChanged(); } }

    /// <summary>Reaches from the beginning of the line to the value.</summary>
    public UIObject? FillBar { get; set { field = value; OnValueChanged(); } }

    /// <summary>The value as a share of the way between both ends.</summary>
    public float NormalizedValue
    {
        get => Max > Min ? (Value - Min) / (Max - Min) : 0;
        set => Value = Min + value * (Max - Min);
    }

    /// <summary>How far a step of a stick or an arrow key goes.</summary>
    public float Step => WholeNumbers ? 1 : (Max - Min) / StepsOverall;

    public void OnMove(MoveEvent e)
    {
        if (!IsInteractable) return;
        if (e.Direction == (IsVertical ? MoveDirection.Up : MoveDirection.Right)) Value += Step;
        if (e.Direction == (IsVertical ? MoveDirection.Down : MoveDirection.Left)) Value -= Step;
    }

    protected override float Constrain(float wanted) =>
        Math.Clamp(WholeNumbers ? MathF.Round(wanted) : wanted, MathF.Min(Min, Max), MathF.Max(Min, Max));

    protected override void OnValueChanged()
    {
        if (Handle is not null) Handle.Anchor = IsVertical ? Anchors.At(0.5f, NormalizedValue) : Anchors.At(NormalizedValue, 0.5f);
        if (Handle is not null) Handle.Pivot = new(0.5f);
        if (FillBar is not null) FillBar.Anchor = new(default, IsVertical ? new(1, NormalizedValue) : new(NormalizedValue, 1));
    }

    protected override void OnPointerDown(PointerEvent e) => FollowPointer(e);

    void IDragHandler.OnDrag(PointerEvent e)
    {
        if (State == ControlState.Pressed) FollowPointer(e);
    }

    void FollowPointer(PointerEvent e)
    {
        var place = (ScreenToLocal(e.Position) - Rectangle.BottomLeft) / Rectangle.Size;
        NormalizedValue = IsVertical ? place.Y : place.X;
    }

    void Refresh()
    {
        SetValue(Value, notify: false);
        OnValueChanged();
    }
}
