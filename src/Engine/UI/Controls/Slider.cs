using System.Numerics;

namespace Engine;

/// <summary>A control that sets a number by dragging a handle along a track, rising to the right or upwards.</summary>
public class Slider(string name = "") : ValueControl<float>(name), IDragHandler, IMoveAction
{
    const float StepCount = 10;

    Vector2 trackStart, trackEnd;           // in pixels, when the slider was pressed: it may scale the UI, and so itself

    public float Min { get; set => SetAndConstrain(ref field, value); }
    public float Max { get; set => SetAndConstrain(ref field, value); } = 1;
    public bool WholeNumbers { get; set => SetAndConstrain(ref field, value); }
    public bool IsVertical { get; init; }

    /// <summary>The element that the slider moves along its track to show the value.</summary>
    public UIObject? Handle { get; set => SetAndRefresh(ref field, value); }

    /// <summary>The element that the slider stretches from the start of its track to the value.</summary>
    public UIObject? FillBar { get; set => SetAndRefresh(ref field, value); }

    /// <summary>The slider's value mapped to the range from 0 (minimum) to 1 (maximum).</summary>
    public float NormalizedValue
    {
        get => Max > Min ? (Value - Min) / (Max - Min) : 0;
        set => Value = Min + value * (Max - Min);
    }

    /// <summary>How much one press of an arrow key or stick changes the slider's value.</summary>
    public float Step => WholeNumbers ? 1 : (Max - Min) / StepCount;

    public void OnMove(MoveEvent e)
    {
        if (!IsInteractable) return;
        if (e.Direction == (IsVertical ? MoveDirection.Up : MoveDirection.Right)) Value += Step;
        if (e.Direction == (IsVertical ? MoveDirection.Down : MoveDirection.Left)) Value -= Step;
    }

    protected override float Constrain(float value) =>
        Math.Clamp(WholeNumbers ? MathF.Round(value) : value, MathF.Min(Min, Max), MathF.Max(Min, Max));

    protected override void OnValueChanged()
    {
        Handle?.Anchor = IsVertical ? Anchors.At(0.5f, NormalizedValue) : Anchors.At(NormalizedValue, 0.5f);
        Handle?.Pivot = new(0.5f);
        FillBar?.Anchor = new(default, IsVertical ? new(1, NormalizedValue) : new(NormalizedValue, 1));
    }

    protected override void OnPointerDown(PointerEvent e)
    {
        trackStart = Canvas!.CanvasToScreen(LocalToCanvas(Rectangle.BottomLeft));
        trackEnd = Canvas!.CanvasToScreen(LocalToCanvas(Rectangle.BottomLeft + Rectangle.Size));
        FollowPointer(e);
    }

    void IDragHandler.OnDrag(PointerEvent e)
    {
        if (State == ControlState.Pressed) FollowPointer(e);
    }

    void FollowPointer(PointerEvent e)
    {
        var normalized = (e.Position - trackStart) / (trackEnd - trackStart);
        NormalizedValue = IsVertical ? normalized.Y : normalized.X;
    }

    void SetAndConstrain<TField>(ref TField storage, TField value)
    {
        storage = value;
        SetValue(Value, notify: false);
        OnValueChanged();
    }
}
