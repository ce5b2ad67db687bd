using System.Numerics;
using Engine;
using static Framework.InputActionIds;

namespace Framework;

/// <summary>
/// The pointer of a player with a gamepad in a shop day. The stick moves it over the place, where it gives the focus to
/// whatever lies under it, and pans the camera at the border. The D-pad puts it away and steps the focus instead.
/// </summary>
public sealed class LocationControllerCursor : UIObject
{
    static readonly Vector2 borderMargin = new(70, 60);

    /// <summary>Canvas units a second, on a canvas that is 1000 units high and at a cursor speed of 1.</summary>
    public float moveSpeed = 400;

    /// <summary>The factor on the cursor's speed while it is pushed against the border.</summary>
    public float borderSlowDownMultiplicator = 0.5f;

    /// <summary>The seconds of game time after which a cursor hides that rests over nothing.</summary>
    public float idleWaitTime = 1;

    /// <summary>
    /// An optional condition under which the cursor is hidden, and the stick steps the focus instead.
    /// </summary>
    public Conditional? conditional;

    /// <summary>Called when the cursor comes over something that takes the focus, and when it leaves it.</summary>
    public Action? onStartHover = CMSManager.Get<HapticAsset>("haptic_Hover").Play, onEndHover;

    /// <summary>Called when the cursor is first pushed against the border, and when it moves freely again.</summary>
    public Action? onBorder, onEndBorder;

    public Action? onHide;

    readonly NavigatableElement _navigatableElement = new()
    {
        showOutline = false, onSubmit = new() { Active = false },
    };

    readonly Image vis = new("kit/location-cursor")
    {
        Size = new(60, 64), Pivot = new(0.5f, 0.9f), IsHitTarget = false, Active = false,
    };

    readonly List<SceneObject> hits = [];

    float idleCountDown;
    bool wasInUseBeforeTooltips;
    bool isOverElement, isInBorder;

    public LocationControllerCursor() : base(nameof(LocationControllerCursor))
    {
        Size = new(1);
        Add(vis);
        Add(_navigatableElement);
        Add(new Controls(this));

        // It takes the focus only by itself, so that nothing else hands the focus to an invisible point.
        _navigatableElement.navigatableConditional =
            () => NavigatableBase.currentElement == _navigatableElement && IsOn;
    }

    /// <summary>
    /// Raised with the stick's direction in every frame in which the cursor is pushed against the border.
    /// </summary>
    public static event Action<Vector2>? OnCameraDeltaChanged;

    /// <summary>The cursor of the game's UI, or null while it is switched off.</summary>
    public static LocationControllerCursor? Instance { get; private set; }

    /// <summary>Whether the stick moves the cursor, so that it must not step the focus.</summary>
    public static bool OwnsStick => Instance is { IsOn: true } && !InputPlayer.Instance![DPad].IsHeld;

    /// <summary>Whether the stick can move the cursor: with a gamepad, and while nothing else needs it.</summary>
    public bool IsOn =>
        IsActiveInWorld && !IsLeaving && ControllerManager.IsGamePad && !ModalStack.IsBlocked(this)
        && ModalStack.InputOwner is null && NavigatableControllerGlobal.Instance is { IsRunning: true }
        && conditional?.Evaluate() != true;

    public bool IsShown => vis.Active;

    /// <summary>The farthest that the cursor gets from the middle of the screen.</summary>
    Vector2 Limit => ((UIObject)Parent!).Rectangle.Size / 2 - borderMargin;

    bool IsHovering => NavigatableBase.currentElement is { Selected: true } element && element != _navigatableElement;

    /// <summary>Puts the hidden cursor back into the middle of the screen.</summary>
    public void ResetPosition()
    {
        Hide();
        Offset = default;
    }

    public void Hide()
    {
        if (!IsShown) return;

        vis.Active = false;
        isOverElement = false;
        onHide?.Invoke();
    }

    /// <summary>Makes way for the cursor of the tooltip mode, and goes on where that one was.</summary>
    void OnTooltipModeChanged(bool isOpen)
    {
        if (isOpen)
        {
            // Over nothing it hides by itself. Over something, only the D-pad puts it away.
            wasInUseBeforeTooltips = IsShown || !IsHovering;
            Hide();
        }
        else if (wasInUseBeforeTooltips && IsOn)
        {
            MoveTo(TooltipControllerCursor.Instance!.ViewportPosition);
            idleCountDown = idleWaitTime;
            vis.Active = true;
        }
    }

    void Update()
    {
        if (!OwnsStick)
        {
            Hide();
            return;
        }

        var stick = InputPlayer.Instance!.Axis2D(UIHorizontal, UIVertical);
        if (stick != default) Move(stick);
        else CountDown();

        if (IsShown) SelectElementBelow();
    }

    void Move(Vector2 stick)
    {
        if (!IsShown) Show();
        idleCountDown = idleWaitTime;

        float speed = SettingID.CursorSpeedLocation.GetValue(1f) * moveSpeed * Canvas!.Height / 1000;
        Offset = HandleBorder(stick, stick * speed * Clock.UnscaledDelta);
        vis.LocalAngles = new(0, 0, float.RadiansToDegrees(MathF.Atan2(-stick.X, stick.Y)));
    }

    /// <summary>Returns where a move leads. At the border the cursor is slower, and the camera pans instead.</summary>
    Vector2 HandleBorder(Vector2 stick, Vector2 move)
    {
        var target = Offset + move;
        bool isBlocked = Vector2.Clamp(target, -Limit, Limit) != target;
        Switch(ref isInBorder, isBlocked, onBorder, onEndBorder);
        if (!isBlocked) return target;

        OnCameraDeltaChanged?.Invoke(stick);
        return Vector2.Clamp(Offset + move * borderSlowDownMultiplicator, -Limit, Limit);
    }

    /// <summary>Shows the cursor where the focus is, so that the stick leads on from there.</summary>
    void Show()
    {
        if (IsHovering && NavigatableBase.currentElement is { IsOnScreen: true } focus)
            MoveTo(focus.GetViewportRect().Centre);

        vis.Active = true;
    }

    void MoveTo(Vector2 viewportPosition) =>
        Offset = Vector2.Clamp((viewportPosition - new Vector2(0.5f)) * Canvas!.Rectangle.Size, -Limit, Limit);

    /// <summary>Hides the cursor when it has rested over nothing for a while.</summary>
    void CountDown()
    {
        if (IsHovering) idleCountDown = idleWaitTime;
        idleCountDown -= Clock.Delta;
        if (idleCountDown < 0) Hide();
    }

    void SelectElementBelow()
    {
        var elementBelow = FindElementBelow();
        Switch(ref isOverElement, elementBelow is not null, onStartHover, onEndHover);

        var element = elementBelow ?? _navigatableElement;
        if (element != NavigatableBase.currentElement || !element.Selected) element.SetSelected();
    }

    /// <summary>Returns the UI control or the world object that the player sees under the cursor, or null.</summary>
    NavigatableElement? FindElementBelow()
    {
        var point = this.GetViewportBounds().Centre;
        HitTest.Find(point * Screen.Size, hits);
        var front = hits is [var first, ..] ? first.GetInParents<NavigatableElement>() : null;
        if (front is null or { IsNavigatableInParent: true }) return front;

        // A control for pointers only, such as the large card of an offer. Another one stands for it.
        for (int i = 0; i < NavigatableBase.CurrentlyAvailable.Count; i++)
        {
            var element = NavigatableBase.CurrentlyAvailable[i];
            bool isBelow = element is not NavigatableElement3D && element.GetViewportRect().Contains(point);
            if (isBelow && element != _navigatableElement && element.IsNavigatableInParent) return element;
        }

        return null;
    }

    /// <summary>Changes a state, and calls one of two actions if that began or ended it.</summary>
    static void Switch(ref bool state, bool newState, Action? onStart, Action? onEnd)
    {
        if (state == newState) return;

        state = newState;
        (newState ? onStart : onEnd)?.Invoke();
    }

    /// <summary>Moves the cursor, and hides it with the screen.</summary>
    sealed class Controls(LocationControllerCursor cursor) : Component
    {
        protected override void OnEnabled()
        {
            Instance = cursor;
            TooltipControllerCursor.OnOpenChanged += cursor.OnTooltipModeChanged;
        }

        protected override void OnDisabled()
        {
            Instance = null;
            TooltipControllerCursor.OnOpenChanged -= cursor.OnTooltipModeChanged;
            cursor.Hide();
        }

        protected override void OnUpdate() => cursor.Update();
    }
}
