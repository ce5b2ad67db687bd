using Engine;

namespace Framework;

/// <summary>
/// Lets the focused object move a slider with left and right. The slider runs continuously, in steps of a fixed size,
/// or through a list of values; while a direction is held, its steps can grow.
/// </summary>
public sealed class NavigatableSlider : Component, IMoveAction
{
    const float NotSet = -1;

    /// <summary>Whether the slider runs over whole steps of <see cref="baseStepSize"/>.</summary>
    public bool snap;

    public float baseStepSize = 0.1f;

    /// <summary>Whether steps grow while a direction is held. Needs <see cref="snap"/>.</summary>
    public bool goFasterWhileHolding;

    /// <summary>How the steps grow: by how many positions, after how many moves, and at most how far.</summary>
    public int stepSizeMultiplier = 4, repeatsTillMultiplier = 4, maxMultiplier = 4;

    IReadOnlyList<float>? displayList;
    bool isSetUp;
    int holdMoveCounter;                        // moves since the direction was last released

    /// <summary>The slider that is moved. By default the first one at or below the object.</summary>
    public Slider Slider { get => field ??= Object.GetInChildren<Slider>()!; init; }

    /// <summary>The lowest value. Negative until the range is set up, which then takes that of the slider.</summary>
    public float Min { get; set; } = NotSet;

    /// <inheritdoc cref="Min"/>
    public float Max { get; set; } = NotSet;

    /// <summary>Whether the slider runs through a list of values.</summary>
    public bool ShowAsList => displayList is not null;

    /// <summary>The number of positions that a step moves while a direction is held.</summary>
    int GetMul => repeatsTillMultiplier > 0
        ? Math.Min(holdMoveCounter / repeatsTillMultiplier * stepSizeMultiplier, maxMultiplier)
        : 0;

    /// <summary>Sets up the slider for all values between two limits.</summary>
    public void Setup(float min, float max, float value)
    {
        SetRange(min, max);
        SetValue(value, notify: false);
    }

    /// <summary>Sets up the slider for a list of values, in ascending order. Does nothing for an empty list.</summary>
    public void Setup(IReadOnlyList<float> values, float value)
    {
        if (values.Count == 0) return;

        SetRange(values[0], values[^1], values);
        SetValue(value, notify: false);
    }

    /// <summary>Moves the slider to where it shows a value.</summary>
    /// <param name="notify">False to leave the slider's listeners out.</param>
    public void SetValue(float value, bool notify = true)
    {
        if (!isSetUp) SetRange(Min < 0 ? Slider.Min : Min, Max < 0 ? Slider.Max : Max);
        Slider.SetValue(AsSliderValue(value), notify);
    }

    /// <summary>Returns the position of the slider that stands for a value.</summary>
    public float AsSliderValue(float value)
    {
        if (ShowAsList) return GetIndexOfClosestValue(value);
        if (!snap) return value;

        // The last step may be a short one, and so nearer to the step before.
        return value >= Max ? Slider.Max : MathF.Round((value - Min) / baseStepSize);
    }

    /// <summary>Returns the place in the list of the value that is nearest to the given one.</summary>
    public int GetIndexOfClosestValue(float value)
    {
        int closest = 0;
        for (int i = 1; i < displayList?.Count; i++)
        {
            if (MathF.Abs(displayList[i] - value) < MathF.Abs(displayList[closest] - value)) closest = i;
        }
        return closest;
    }

    /// <summary>Returns the value that the slider's position stands for.</summary>
    public float GetRealValue()
    {
        if (displayList is not null) return displayList[(int)MathF.Round(Slider.Value)];
        return snap && isSetUp ? MathF.Min(Min + Slider.Value * baseStepSize, Max) : Slider.Value;
    }

    /// <summary>Lets the steps begin small again.</summary>
    public void ResetStepIncrease() => holdMoveCounter = 0;

    public void OnMove(MoveEvent e)
    {
        holdMoveCounter++;
        if (e.Direction is not (MoveDirection.Left or MoveDirection.Right) || !Slider.IsInteractable) return;

        bool isFast = goFasterWhileHolding && snap && holdMoveCounter >= repeatsTillMultiplier;
        if (!isFast) Slider.OnMove(e);
        else Slider.Value += e.Direction is MoveDirection.Right ? GetMul : -GetMul;
    }

    protected override void OnEnabled() => NavigatableControllerGlobal.Instance?.onMoveUp += ResetStepIncrease;

    protected override void OnDisabled()
    {
        NavigatableControllerGlobal.Instance?.onMoveUp -= ResetStepIncrease;
        isSetUp = false;
    }

    void SetRange(float min, float max, IReadOnlyList<float>? values = null)
    {
        (Min, Max) = (min, max);
        displayList = values;
        isSetUp = true;

        bool hasSteps = snap || ShowAsList;
        Slider.WholeNumbers = hasSteps;
        Slider.Min = hasSteps ? 0 : min;
        Slider.Max = values?.Count - 1 ?? (snap ? MathF.Ceiling((max - min) / baseStepSize) : max);
    }
}
