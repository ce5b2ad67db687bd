/*
 * Keeps a length in step with a computed number for as long as the adjustment is applied. Do
 * remembers the current length and then subscribes to the value, whose callback passes each number
 * to Apply. Undo ends that subscription and hands the remembered length to Restore.
 */
using Engine;

namespace Framework;

/// <summary>
/// Base class of adjustments that keep a length of a UI element equal to a number computed from the game's state.
/// </summary>
public abstract class DynamicFloatAdjustAction : IAdjustAction, IValidatable
{
    /// <summary>The length. Only null until it has been given.</summary>
    public DynamicFloat? value;

    float _previousValue;
    SetupUpdatable<float>? _setupUpdatable;

    public bool MayApplyTo(AdjustmentContext context) => context.rectTransform is not null;

    public void Do(AdjustmentContext context)
    {
        var element = context.rectTransform!;
        _previousValue = GetCurrentValue(element);
        // Drops the subscription of an earlier Do, so that two callbacks never write to the same
        // length.
        _setupUpdatable?.Dispose();
        _setupUpdatable = value!.Setup(length => Apply(element, length));
    }

    public void Undo(AdjustmentContext context)
    {
        if (_setupUpdatable is null) return;
        // The subscription ends before the restore, or a later number could overwrite the restored
        // length.
        _setupUpdatable.Dispose();
        _setupUpdatable = null;
        Restore(context.rectTransform!, _previousValue);
    }

    public void Dispose() => _setupUpdatable?.Dispose();

    public void Validate()
    {
        if (value is null) throw new ContentError("is missing", $".{nameof(value)}");
    }

    protected abstract float GetCurrentValue(UIObject element);
    protected abstract void Apply(UIObject element, float value);
    protected abstract void Restore(UIObject element, float previousValue);
}

public sealed class DynamicSetRectWidth : DynamicFloatAdjustAction
{
    public DynamicSetRectWidth() { }
    public DynamicSetRectWidth(DynamicFloat value) => this.value = value;

    protected override float GetCurrentValue(UIObject element) => element.Size.X;
    protected override void Apply(UIObject element, float value) => element.Width = value;

    /// <summary>
    /// Writes back to Size.X, where GetCurrentValue read it, and not to Width, which Apply sets.
    /// Size.Y stays as it is.
    /// </summary>
    protected override void Restore(UIObject element, float previousValue) =>
        element.Size = element.Size with { X = previousValue };
}
