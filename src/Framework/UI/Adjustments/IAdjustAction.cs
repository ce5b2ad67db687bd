using Engine;

namespace Framework;

/// <summary>
/// A reversible change to a UI element, such as a larger font. An <see cref="ObjectAdjuster"/> applies it and takes it
/// back.
/// </summary>
public interface IAdjustAction
{
    /// <summary>Applies the change if the element has the parts that it needs. Returns whether it did.</summary>
    bool TryDo(AdjustmentContext context)
    {
        if (!MayApplyTo(context))
        {
            Log.Warning($"{GetType().Name} finds nothing to adjust in '{context.transform?.Name}'");
            return false;
        }

        Do(context);
        return true;
    }

    /// <summary>Takes the change back if the element has the parts that it needs. Returns whether it did.</summary>
    bool TryUndo(AdjustmentContext context)
    {
        if (!MayApplyTo(context)) return false;
        Undo(context);
        return true;
    }

    /// <summary>Returns whether a UI element has the parts that the change needs.</summary>
    bool MayApplyTo(AdjustmentContext context) => true;

    void Do(AdjustmentContext context);
    void Undo(AdjustmentContext context);

    /// <summary>
    /// Stops following the game's state without taking the change back. Called when the UI element is destroyed.
    /// </summary>
    void Dispose() { }
}

/// <summary>The parts of a UI element that adjustments work on. Each is null if the element has no such part.</summary>
public readonly record struct AdjustmentContext(
    Image? image,
    UIObject? rectTransform,
    Label? text,
    SceneObject? transform,
    UIObject? layoutElement,
    LayoutGroup? layoutGroup)
{
    public static AdjustmentContext Empty => default;
}
