using Engine;

namespace Framework;

/// <summary>Base class of adjustments that set one property of a UI element's part and restore its old value.</summary>
public abstract class SetProperty<TPart, TValue>(
    Func<AdjustmentContext, TPart?> findPart,
    Func<TPart, TValue> getter,
    Action<TPart, TValue> setter,
    TValue targetValue) : IAdjustAction
    where TPart : class
{
    TValue previousValue = default!;
    bool hasPreviousValue;

    /// <summary>
    /// Whether the old value is forgotten once it has been restored, so that only one undo follows each change.
    /// </summary>
    protected bool RestoresOnce { get; init; }

    public virtual bool MayApplyTo(AdjustmentContext context) => findPart(context) is not null;

    public void Do(AdjustmentContext context)
    {
        var part = findPart(context)!;
        previousValue = getter(part);
        hasPreviousValue = true;
        Change(part, targetValue);
    }

    public void Undo(AdjustmentContext context)
    {
        if (!hasPreviousValue) return;
        setter(findPart(context)!, previousValue);
        hasPreviousValue = !RestoresOnce;
    }

    /// <summary>Sets the property to the target value.</summary>
    protected virtual void Change(TPart part, TValue targetValue) => setter(part, targetValue);
}

/// <summary>Base class of adjustments to a property of a text.</summary>
public abstract class SetTextProperty<T>(Func<Label, T> getter, Action<Label, T> setter, T targetValue)
    : SetProperty<Label, T>(static context => context.text, getter, setter, targetValue);

/// <summary>Base class of adjustments to a property of an image.</summary>
public abstract class SetImageProperty<T>(Func<Image, T> getter, Action<Image, T> setter, T targetValue)
    : SetProperty<Image, T>(static context => context.image, getter, setter, targetValue);

/// <summary>Base class of adjustments to a property of a UI element's rectangle.</summary>
public abstract class SetRectangleProperty<T>(Func<UIObject, T> getter, Action<UIObject, T> setter, T targetValue)
    : SetProperty<UIObject, T>(static context => context.rectTransform, getter, setter, targetValue);

/// <summary>Base class of adjustments to a property of any object's transform.</summary>
public abstract class SetTransformProperty<T>(Func<SceneObject, T> getter, Action<SceneObject, T> setter, T targetValue)
    : SetProperty<SceneObject, T>(static context => context.transform, getter, setter, targetValue);
