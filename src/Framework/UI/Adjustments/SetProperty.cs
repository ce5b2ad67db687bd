using Engine;

namespace Framework;

/// <summary>Base class of adjustments that set one property of a UI element's part and restore its old value.</summary>
public abstract class SetProperty<TPart, TValue>(
    Func<AdjustmentContext, TPart?> findPart,
    Func<TPart, TValue> getter,
    Action<TPart, TValue> setter) : IAdjustAction, IValidatable
    where TPart : class
    where TValue : struct
{
    /// <summary>What the property is set to. Only null until it has been given.</summary>
    public TValue? value;

    TValue previousValue;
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
        Change(part, value!.Value);
    }

    public void Undo(AdjustmentContext context)
    {
        if (!hasPreviousValue) return;
        setter(findPart(context)!, previousValue);
        hasPreviousValue = !RestoresOnce;
    }

    public void Validate()
    {
        if (value is null) throw new ContentError("is missing", $".{nameof(value)}");
    }

    /// <summary>Sets the property to the target value.</summary>
    protected virtual void Change(TPart part, TValue targetValue) => setter(part, targetValue);
}

/// <summary>Base class of adjustments to a property of a text.</summary>
public abstract class SetTextProperty<T>(Func<Label, T> getter, Action<Label, T> setter)
    : SetProperty<Label, T>(static context => context.text, getter, setter) where T : struct;

/// <summary>Base class of adjustments to a property of an image.</summary>
public abstract class SetImageProperty<T>(Func<Image, T> getter, Action<Image, T> setter)
    : SetProperty<Image, T>(static context => context.image, getter, setter) where T : struct;

/// <summary>Base class of adjustments to a property of a UI element's rectangle.</summary>
public abstract class SetRectangleProperty<T>(Func<UIObject, T> getter, Action<UIObject, T> setter)
    : SetProperty<UIObject, T>(static context => context.rectTransform, getter, setter) where T : struct;

/// <summary>Base class of adjustments to a property of any object's transform.</summary>
public abstract class SetTransformProperty<T>(Func<SceneObject, T> getter, Action<SceneObject, T> setter)
    : SetProperty<SceneObject, T>(static context => context.transform, getter, setter) where T : struct;
