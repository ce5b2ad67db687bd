using System.Numerics;
using Engine;

namespace Framework;

/// <summary>An adjustment that enables or disables one component.</summary>
public sealed class SetBehaviourEnabled : IAdjustAction
{
    public Component? target;
    public bool enabled = true;

    bool? wasEnabled;

    public SetBehaviourEnabled() { }
    public SetBehaviourEnabled(Component target, bool enabled = true)
    {
        this.target = target;
        this.enabled = enabled;
    }

    public bool MayApplyTo(AdjustmentContext context) => target is not null;

    public void Do(AdjustmentContext context)
    {
        wasEnabled = target!.Enabled;
        target.Enabled = enabled;
    }

    public void Undo(AdjustmentContext context)
    {
        target!.Enabled = wasEnabled ?? target.Enabled;
        wasEnabled = null;
    }
}

/// <summary>
/// An adjustment of the reference resolution of the first canvas at or below the UI element. A smaller one makes the
/// UI larger.
/// </summary>
public sealed class SetCanvasScalerReferenceResolution() : SetProperty<Canvas, Vector2>(
    static context => context.rectTransform?.GetInChildren<Canvas>(),
    static canvas => canvas.ReferenceResolution,
    static (canvas, value) => canvas.ReferenceResolution = value)
{
    public SetCanvasScalerReferenceResolution(Vector2 value) : this() => this.value = value;
}

/// <summary>An adjustment of how wide the tooltips of the layer at or below the UI element may be.</summary>
public sealed class SetTooltipManagerMinMaxSize() : SetTooltipProperty<(float Min, float Max)>(
    static tooltips => (tooltips.minWidth, tooltips.maxWidth),
    static (tooltips, value) => (tooltips.minWidth, tooltips.maxWidth) = value)
{
    public SetTooltipManagerMinMaxSize(float min, float max) : this() => value = (min, max);
}

/// <summary>An adjustment of the distance between a tooltip and what it describes.</summary>
public sealed class SetTooltipManagerOffsetX() : SetTooltipProperty<float>(
    static tooltips => tooltips.offsetX, static (tooltips, value) => tooltips.offsetX = value)
{
    public SetTooltipManagerOffsetX(float value) : this() => this.value = value;
}

/// <summary>Base class of adjustments of the tooltip layer, which update a tooltip that is open.</summary>
public abstract class SetTooltipProperty<T>(
    Func<TooltipManager, T> getter, Action<TooltipManager, T> setter) : SetProperty<TooltipManager, T>(
    static context => context.rectTransform?.GetInChildren<TooltipManager>(),
    getter,
    (tooltips, value) =>
    {
        setter(tooltips, value);
        if (tooltips.IsShowingTooltip()) tooltips.UpdateDisplay();
    })
    where T : struct;
