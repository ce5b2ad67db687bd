using System.Numerics;
using Engine;

namespace Framework;

/// <summary>An adjustment that enables or disables one component.</summary>
public sealed class SetBehaviourEnabled : SetProperty<Component, bool>
{
    public SetBehaviourEnabled(Component target, bool enabled = true)
        : base(
            _ => target, static component => component.Enabled, static (component, value) => component.Enabled = value,
            enabled) =>
        RestoresOnce = true;
}

/// <summary>
/// An adjustment of the reference resolution of the first canvas at or below the UI element. A smaller one makes the
/// UI larger.
/// </summary>
public sealed class SetCanvasScalerReferenceResolution(Vector2 targetResolution) : SetProperty<Canvas, Vector2>(
    static context => context.rectTransform?.GetInChildren<Canvas>(),
    static canvas => canvas.ReferenceResolution,
    static (canvas, value) => canvas.ReferenceResolution = value,
    targetResolution);

/// <summary>An adjustment of how wide the tooltips of the layer at or below the UI element may be.</summary>
public sealed class SetTooltipManagerMinMaxSize(float min, float max) : SetTooltipProperty<(float Min, float Max)>(
    static tooltips => (tooltips.minWidth, tooltips.maxWidth),
    static (tooltips, value) => (tooltips.minWidth, tooltips.maxWidth) = value,
    (min, max));

/// <summary>An adjustment of the distance between a tooltip and what it describes.</summary>
public sealed class SetTooltipManagerOffsetX(float offsetX) : SetTooltipProperty<float>(
    static tooltips => tooltips.offsetX, static (tooltips, value) => tooltips.offsetX = value, offsetX);

/// <summary>Base class of adjustments of the tooltip layer, which update a tooltip that is open.</summary>
public abstract class SetTooltipProperty<T>(
    Func<TooltipManager, T> getter, Action<TooltipManager, T> setter, T targetValue) : SetProperty<TooltipManager, T>(
    static context => context.rectTransform?.GetInChildren<TooltipManager>(),
    getter,
    (tooltips, value) =>
    {
        setter(tooltips, value);
        if (tooltips.IsShowingTooltip()) tooltips.UpdateDisplay();
    },
    targetValue);
