using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// The UI layer with the one tooltip panel. It shows the text of one <see cref="Tooltip"/> at a time, beside that
/// trigger's object and inside the screen, and follows the object while it moves.
/// </summary>
public sealed class TooltipManager : UIObject
{
    /// <summary>The seconds of real time for which the pointer must rest before a hint opens.</summary>
    public const float globalHintWaitTime = 0.2f;

    /// <summary>The distance in viewport units up to which a pointer that moves still counts as resting.</summary>
    public const float globalHintThreshold = 0.01f;

    const float FadeInSeconds = 0.05f, FadeOutSeconds = 0.2f;
    const float BounceStrength = 0.1f;
    const float EdgeMargin = 2;
    const float LargeUIMaxWidth = 480;

    /// <summary>The gap between the trigger's object and the panel, in canvas units.</summary>
    public float offsetX = 12;

    readonly TooltipCard toolTipObject = new() { Anchor = Anchors.BottomLeft, Pivot = new(0, 1), Active = false };

    Tooltip? _currentTooltip;
    ITooltip? _currentBaseTooltip;
    Tween? fade, bounce;

    public TooltipManager() : base("Tooltips")
    {
        Anchor = Anchors.Fill;
        BlocksPointer = false;
        Add(toolTipObject);
        Add(new Listener(this));
        Add(ObjectAdjuster.ForMobileUI(new SetTooltipManagerMinMaxSize(minWidth, LargeUIMaxWidth)));
    }

    /// <summary>Raised when the tooltip panel opens for a trigger, or closes.</summary>
    public event Action? onShowTooltip, onHideTooltip;

    /// <summary>The tooltip layer of the game's UI, or null while that is not loaded.</summary>
    public static TooltipManager? Instance { get => field.Alive; private set; }

    /// <summary>The least width of the panel, in canvas units.</summary>
    public float minWidth
    {
        get => toolTipObject.MinSize.X;
        set => toolTipObject.MinSize = toolTipObject.MinSize with { X = value };
    }

    /// <summary>The width of the panel at which its text wraps, in canvas units.</summary>
    public float maxWidth
    {
        get => toolTipObject.MaxSize.X;
        set => toolTipObject.MaxSize = toolTipObject.MaxSize with { X = value };
    }

    /// <summary>Whether a tap is to be ignored by buttons, because it belongs to an open tooltip.</summary>
    public static bool IsTooltipBlockingTouch =>
        ControllerManager.IsTouch && Instance?._currentTooltip?.blockSubmitTouch == true;

    ScriptableToggle IsOpenToggle => field ??= CMSManager.Get<ScriptableToggle>("toggle_Tooltip");

    public bool IsShowingTooltip() => IsActiveInWorld && _currentTooltip is not null;
    public bool IsCurrentTooltip(Tooltip trigger) => _currentTooltip == trigger;

    /// <summary>Opens the panel for a trigger, in place of any other. Does nothing if it is open for it.</summary>
    public void ShowToolTip(ITooltip? source, Tooltip trigger)
    {
        if (source is null || IsCurrentTooltip(trigger)) return;

        onShowTooltip.InvokeSafely(this);
        IsOpenToggle.SetState(true);
        _currentTooltip = trigger;
        _currentBaseTooltip = source;

        fade?.Stop();
        fade = toolTipObject.FadeIn(FadeInSeconds);
        UpdateDisplay();
    }

    /// <summary>Closes the panel if it is open for the given trigger.</summary>
    public void HideToolTip(Tooltip? trigger)
    {
        if (trigger is null || !IsCurrentTooltip(trigger)) return;

        onHideTooltip.InvokeSafely(this);
        IsOpenToggle.SetState(false);
        _currentTooltip = null;
        _currentBaseTooltip = null;

        fade?.Stop();
        fade = toolTipObject.FadeOut(FadeOutSeconds);
    }

    public void HideCurrentToolTip() => HideToolTip(_currentTooltip);

    /// <summary>Gives the open panel another text and size, and leaves it where it is until the frame ends.</summary>
    public void ApplyTooltipAsset(ITooltip source)
    {
        _currentBaseTooltip = source;
        toolTipObject.Show(source);
    }

    /// <summary>Reads the open panel's text anew, places the panel, and bounces it.</summary>
    public void UpdateDisplay()
    {
        if (_currentBaseTooltip is null) return;

        ApplyTooltipAsset(_currentBaseTooltip);
        PositionTooltipObject();

        bounce?.Finish();
        if (!UIMotion.IsReduced) bounce = toolTipObject.Bounce(BounceStrength);
    }

    /// <summary>Places the open panel beside its trigger: on the other side if need be, and on the screen.</summary>
    public void PositionTooltipObject()
    {
        if (_currentTooltip is not { } trigger) return;

        float maxX = Width - toolTipObject.Width;
        var topLeft = GetTooltipPosition(trigger.GetViewportPosition(flipped: false), trigger.ExpandLeft());
        bool isCutOff = topLeft.X < EdgeMargin || topLeft.X > maxX;
        if (isCutOff && !trigger.preventFlipX)
            topLeft = GetTooltipPosition(trigger.GetViewportPosition(flipped: true), !trigger.ExpandLeft());

        // For a panel larger than the screen, the lower limits win.
        var highest = new Vector2(maxX, Height - EdgeMargin);
        var lowest = new Vector2(EdgeMargin, toolTipObject.Height + EdgeMargin);
        toolTipObject.Offset = Vector2.Max(Vector2.Min(topLeft, highest), lowest);
    }

    /// <summary>Returns the panel's top left corner for a viewport point, in units from the bottom left.</summary>
    Vector2 GetTooltipPosition(Vector2 viewportPoint, bool expandLeft)
    {
        var point = viewportPoint * Rectangle.Size;
        point.X += expandLeft ? -toolTipObject.Width - offsetX : offsetX;
        return point;
    }

    /// <summary>Keeps the open tooltip panel in step with its trigger, the language and the input device.</summary>
    sealed class Listener(TooltipManager manager) : Component
    {
        const float ReadingSeconds = 0.8f;      // more than a slow tap takes

        double touchTime;

        protected override void OnEnabled()
        {
            Instance = manager;
            Frame.OnCamerasMoved += Follow;
            LocalizationManager.onLanguageChanged += manager.UpdateDisplay;
            ControllerManager.OnControllerTypeChanged += OnControllerTypeChanged;
        }

        protected override void OnDisabled()
        {
            Frame.OnCamerasMoved -= Follow;
            LocalizationManager.onLanguageChanged -= manager.UpdateDisplay;
            ControllerManager.OnControllerTypeChanged -= OnControllerTypeChanged;
        }

        protected override void OnUpdate()
        {
            if (Touches.Count == 0) return;

            var finger = Touches.Get(0);
            bool hasBegun = finger.Phase is TouchPhase.Began;
            if (hasBegun) touchTime = Clock.UnscaledTime;

            // A finger that rests reads, and a tap on the panel closes it. What lies behind cannot be meant.
            bool isReading = manager._currentTooltip is not null && Clock.UnscaledTime - touchTime > ReadingSeconds;
            var panel = manager.toolTipObject;
            bool isOnPanel = panel.Active && panel.Contains(manager.Canvas!.ScreenToCanvas(finger.Position));
            if (isReading || hasBegun && isOnPanel) PointerEvents.CancelClick();
        }

        void Follow()
        {
            if (manager._currentTooltip is not { } trigger) return;

            // The panel lies over every screen, so it must not outstay a trigger that a menu has covered.
            if (ModalStack.IsBlocked(trigger.Object)) trigger.RemoveTooltip();
            else manager.PositionTooltipObject();
        }

        void OnControllerTypeChanged(RealControllerType type)
        {
            if (type is RealControllerType.Joystick) manager.HideCurrentToolTip();
        }
    }
}
