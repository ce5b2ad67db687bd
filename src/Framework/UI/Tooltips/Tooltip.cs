using System.Collections;
using System.Numerics;
using Engine;

namespace Framework;

/// <summary>When a tooltip opens: as soon as the pointer is over its object, or once the pointer rests there.</summary>
public enum TooltipType { Immediate, Hint }

/// <summary>
/// A place on one axis of an object's rectangle: its left or bottom edge, its middle, or the other edge.
/// </summary>
public enum TooltipAnchor { Min, Mid, Max }

/// <summary>
/// A component that opens the tooltip panel for its UI element or world object, on hover or on the inspect action. It
/// knows what to explain, when to open and at which side; <see cref="TooltipManager"/> shows the panel.
/// </summary>
/// <param name="source">What the tooltip explains, unless it is set later or through a reference.</param>
public sealed class Tooltip(ITooltip? source)
    : Component, IContentComponent, IHoverHandler, IClickHandler, ISubmitHandler, IInspectAction
{
    const float _BASE_HINT_DELAY = 0.65f, RestCheckInterval = 0.1f;     // seconds of real time

    static readonly List<Tooltip> enabledTooltips = [];

    public TooltipType tooltipType = TooltipType.Hint;

    /// <summary>Names what the tooltip explains. A source that is set by code wins over it.</summary>
    public TooltipReference? _tooltipReference;

    /// <summary>An optional condition without which the tooltip does not open.</summary>
    public Conditional? conditional;

    /// <summary>
    /// The point of the object at which the panel's top corner lies. At the left edge, it opens leftwards.
    /// </summary>
    public TooltipAnchor xAnchor = TooltipAnchor.Max, yAnchor = TooltipAnchor.Max;

    /// <summary>Whether the panel keeps to its side of the object even where the screen has no room there.</summary>
    public bool preventFlipX;

    /// <summary>An extra wait before the tooltip opens, in seconds of real time.</summary>
    public float delay;

    /// <summary>Whether a click or submit on the object closes the tooltip.</summary>
    public bool hideIfButtonClicked;

    /// <summary>Whether buttons ignore taps while this tooltip is open.</summary>
    public bool blockSubmitTouch;

    /// <summary>
    /// An optional focusable element whose rectangle the panel is placed at, instead of the object's.
    /// </summary>
    public NavigatableElement? navigatable;

    /// <summary>An optional UI element whose rectangle the panel is placed at, instead of the object's.</summary>
    public UIObject? _toolTipPivot;

    ITooltip? _tooltip = source;
    Coroutine? opening;

    public Tooltip() : this(null) { }

    /// <summary>All enabled tooltip triggers, in the order in which they were enabled.</summary>
    public static IReadOnlyList<Tooltip> Tooltips => enabledTooltips;

    /// <summary>Called when this tooltip opens, or is told to close.</summary>
    public Action? onShowTooltip { get; init; }

    /// <inheritdoc cref="onShowTooltip"/>
    public Action? onHideTooltip { get; init; }

    bool IsAllowed => conditional?.Evaluate() != false;

    /// <summary>Returns what the tooltip explains, or null if there is nothing.</summary>
    public ITooltip? GetTooltip() => _tooltip ?? _tooltipReference?.GetTooltip();

    /// <summary>Changes what the tooltip explains. An open panel follows at once, and closes for null.</summary>
    public void SetTooltipAsset(ITooltip? subject)
    {
        _tooltip = subject;
        if (!IsShowingThisTooltip()) return;

        if (subject is null) TooltipManager.Instance!.HideToolTip(this);
        else TooltipManager.Instance!.ApplyTooltipAsset(subject);
    }

    /// <summary>Opens the tooltip after its waits, as when the pointer enters its object.</summary>
    public void RequestTooltip()
    {
        if (!IsAllowed) return;

        opening?.Stop();
        opening = StartCoroutine(OpenAfterWaits());
    }

    /// <summary>Opens the tooltip at once, if it has something to explain and its condition holds.</summary>
    public void ShowTooltipImmediate()
    {
        if (GetTooltip() is null || !IsAllowed) return;

        opening?.Stop();
        Show();
    }

    /// <summary>Closes the tooltip, or keeps it from opening if it is still waiting.</summary>
    public void RemoveTooltip()
    {
        if (opening is { IsDone: false }) opening.Stop();
        else onHideTooltip?.Invoke();

        TooltipManager.Instance?.HideToolTip(this);
    }

    public void ToggleTooltip()
    {
        if (IsShowingThisTooltip()) RemoveTooltip();
        else ShowTooltipImmediate();
    }

    public void HideIfTouch()
    {
        if (ControllerManager.IsTouch) RemoveTooltip();
    }

    public bool IsShowingThisTooltip() => TooltipManager.Instance?.IsCurrentTooltip(this) == true;

    /// <summary>
    /// Returns whether the tooltip could be opened now, on an object that can be seen and pointed at. A greyed-out
    /// control still explains itself, but nothing in a panel that is not interactable does.
    /// </summary>
    public bool ShouldShowHint()
    {
        if (!IsRunning || GetTooltip() is null || !IsAllowed) return false;

        for (var element = Object as UIObject; element is not null; element = element.Parent as UIObject)
        {
            bool isUsable = element.Interactable || element is Control;
            if (!element.BlocksPointer || !isUsable || element.Alpha == 0) return false;
        }

        return true;
    }

    /// <summary>Returns whether the panel opens to the left of the object.</summary>
    public bool ExpandLeft() => xAnchor is TooltipAnchor.Min;

    /// <summary>Returns the point at which the panel is placed, from (0, 0) at the bottom left to (1, 1).</summary>
    /// <param name="flipped">True to exchange the object's left and right edges.</param>
    public Vector2 GetViewportPosition(bool flipped)
    {
        var bounds = GetViewportRect();
        var fraction = new Vector2((float)xAnchor, (float)yAnchor) / (float)TooltipAnchor.Max;
        if (flipped) fraction.X = 1 - fraction.X;
        return bounds.BottomLeft + bounds.Size * fraction;
    }

    protected override void OnEnabled() => enabledTooltips.Add(this);

    protected override void OnDisabled()
    {
        enabledTooltips.Remove(this);
        RemoveTooltip();
    }

    void IHoverHandler.OnPointerEnter(PointerEvent e) => RequestTooltip();
    void IHoverHandler.OnPointerExit(PointerEvent e) => RemoveTooltip();
    void IInspectAction.OnInspect() => ShowTooltipImmediate();

    void IClickHandler.OnPointerClick(PointerEvent e)
    {
        if (hideIfButtonClicked && !TooltipManager.IsTooltipBlockingTouch) RemoveTooltip();
    }

    void ISubmitHandler.OnSubmit()
    {
        if (hideIfButtonClicked) RemoveTooltip();
    }

    /// <summary>
    /// Returns the rectangle beside which the tooltip opens, from (0, 0) at the bottom left of the screen to (1, 1).
    /// </summary>
    internal Rectangle GetViewportRect()
    {
        if (navigatable.Exists()) return navigatable.GetViewportRect();
        if ((_toolTipPivot.Alive ?? Object as UIObject) is { } element) return element.GetViewportBounds();

        var point = MainCamera.camera?.ToViewport(Object.Position) ?? Object.Position;
        return new(point.AsVector2(), Vector2.Zero);
    }

    static Vector2 GetPointerPosition() => Pointer.Position / Screen.Size;

    static IEnumerator WaitForPointerToRest()
    {
        var lastPosition = GetPointerPosition();
        yield return new RealSeconds(_BASE_HINT_DELAY);

        while (Vector2.Distance(GetPointerPosition(), lastPosition) > TooltipManager.globalHintThreshold)
        {
            lastPosition = GetPointerPosition();
            yield return new RealSeconds(RestCheckInterval);
        }

        yield return new RealSeconds(TooltipManager.globalHintWaitTime);
    }

    IEnumerator OpenAfterWaits()
    {
        if (GetTooltip() is null) yield break;

        // What comes to where a finger was lifted has not been pointed at, until a finger touches it.
        if (ControllerManager.IsTouch)
        {
            while (Touches.Count == 0) yield return null;
        }

        if (tooltipType is TooltipType.Hint) yield return WaitForPointerToRest();
        if (delay > 0) yield return new RealSeconds(delay);
        Show();
    }

    void Show()
    {
        TooltipManager.Instance?.ShowToolTip(GetTooltip(), this);
        onShowTooltip?.Invoke();
    }
}
