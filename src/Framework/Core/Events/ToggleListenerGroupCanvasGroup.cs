using Engine;

namespace Framework;

/// <summary>
/// A component that fades a UI element in while a combination of global toggles holds, and out otherwise.
/// </summary>
public class ToggleListenerGroupCanvasGroup(
    ScriptableToggle[] toggles, CombinationType combinationType = CombinationType.And)
    : ToggleGroupListener(toggles, combinationType)
{
    /// <summary>The element that fades. By default it is the component's own object.</summary>
    public UIObject? canvasGroup { get; init; }

    /// <summary>Duration of both fades, in unscaled seconds.</summary>
    public float fadeDuration { get; init; } = 0.1f;

    /// <summary>Whether the element is deactivated once it has faded out.</summary>
    public bool turnOffAfter { get; init; } = true;

    protected override void AdjustState(bool state)
    {
        var element = canvasGroup ?? (UIObject)Object;
        Tween.StopAll(element);
        if (state) element.FadeIn(fadeDuration);
        else element.FadeOut(fadeDuration, turnOffAfter);

        base.AdjustState(state);
    }
}

/// <summary>A component that fades a UI element in while a global toggle is on, and out while it is off.</summary>
public sealed class ToggleListenerCanvasGroup(ScriptableToggle toggle) : ToggleListenerGroupCanvasGroup([toggle]);
