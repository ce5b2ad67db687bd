using System.Numerics;
using Engine;
using static Engine.InputEventType;
using static Framework.InputActionIds;

namespace Framework;

/// <summary>
/// The tooltip mode of players with a gamepad, over whichever screen is open. It marks everything that has a tooltip,
/// and a cursor that the stick or the touchpad moves shows the one under it. Any other button closes the mode.
/// </summary>
public sealed class TooltipControllerCursor : UIObject
{
    const float RefusalSeconds = 0.7f;
    const float RingSharpness = 18;             // how quickly the ring moves to the marker of a tooltip, and back

    static readonly List<OverwriteTooltipModeSelection> selectionOverrides = [];

    /// <summary>Canvas units a second, on a canvas that is 1000 units high and at a cursor speed of 1.</summary>
    public float moveSpeed = 1500;

    /// <summary>The canvas units that the cursor moves for a stroke across the whole touchpad.</summary>
    public float trackpadSensitivity = 1000;

    /// <summary>How quickly the cursor stops after a finger has lifted from the touchpad.</summary>
    public float _breakTime = 0.75f;

    /// <summary>The share of its speed with which the cursor is drawn to the tooltip under it.</summary>
    public float snapIntensity = 0.5f;

    /// <summary>Optional conditions without which no button opens the tooltip mode, or closes it.</summary>
    public Conditional? canOpenConditional, canCloseConditional;

    /// <summary>An optional condition without which the cursor stands still.</summary>
    public Conditional? conditional;

    readonly ScriptableToggle openToggle = CMSManager.Get<ScriptableToggle>("toggle_TooltipMode");
    readonly UIObject layer = new("TooltipMode") { Anchor = Anchors.Fill, Active = false };
    readonly UIObject vis = new("Cursor") { Size = new(64), Active = false };
    readonly Image ring = new("kit/tooltip-cursor") { Size = new(64), IsHitTarget = false };
    readonly Image cross = new("icons/close") { Size = new(64), IsHitTarget = false };
    readonly PoolProvider<GamepadTooltipHint> hintPool;
    readonly GamepadTrackpadProvider _gamepadTrackpadProvider = new();
    readonly List<SceneObject> hits = [];

    Tooltip? _currentTooltip;

    public TooltipControllerCursor() : base(nameof(TooltipControllerCursor))
    {
        Anchor = Anchors.Fill;
        BlocksPointer = false;

        var hints = layer.Add(new UIObject("Hints") { Anchor = Anchors.Fill });
        hintPool = new(hints, static () => new());
        layer.Add(new Mover(this));
        Add(layer);
        vis.Add(ring);
        vis.Add(cross);
        Add(vis);
        Add(new Controls(this));
    }

    /// <summary>Raised when the tooltip mode opens or closes, with whether it is open now.</summary>
    public static event Action<bool>? OnOpenChanged;

    /// <summary>The cursor of the game's UI, or null while that is not loaded.</summary>
    public static TooltipControllerCursor? Instance { get => field.Alive; private set; }

    public bool IsOpen { get; private set; }

    /// <summary>The position, from (0, 0) at the bottom left of the screen to (1, 1) at the top right.</summary>
    public Vector2 ViewportPosition
    {
        get => vis.GetViewportBounds().Centre;
        private set => vis.Offset = (value - new Vector2(0.5f)) * Rectangle.Size;
    }

    static InputPlayer Player => InputPlayer.Instance!;

    bool CanClose => canCloseConditional?.Evaluate() != false;

    /// <summary>Returns whether the player could read a tooltip now: it is in view, and no menu covers it.</summary>
    public static bool IsReachable(Tooltip tooltip) =>
        tooltip.ShouldShowHint()
        && !ModalStack.IsBlocked(tooltip.Object)
        && ViewportBounds.FullViewport.Contains(tooltip.GetViewportRect().Centre);

    internal static void AddToSelectionOverrides(OverwriteTooltipModeSelection selection) =>
        selectionOverrides.Add(selection);

    internal static void RemoveFromSelectionOverrides(OverwriteTooltipModeSelection selection) =>
        selectionOverrides.Remove(selection);

    /// <summary>Closes the tooltip mode, and the tooltip that it has opened.</summary>
    public void Close()
    {
        if (!IsOpen) return;

        _currentTooltip = null;
        TooltipManager.Instance?.HideCurrentToolTip();
        _gamepadTrackpadProvider.Disable();
        layer.Active = false;
        vis.Active = false;

        ModalStack.InputOwner = null;
        NavigatableControllerGlobal.Instance!.Enabled = true;
        SetOpen(false);
    }

    void ToggleMode(InputEvent e)
    {
        // The press that takes up the gamepad comes before the change of device is announced, and counts as well.
        if (LastController.Kind is not ControllerKind.Joystick || !ModalStack.AcceptsInput(this)) return;

        if (IsOpen)
        {
            if (CanClose) Close();
        }
        else if (NavigatableControllerGlobal.Instance!.Enabled && canOpenConditional?.Evaluate() != false)
        {
            Open();
        }
    }

    /// <summary>Opens the tooltip mode, unless there is nothing to read on the screen.</summary>
    void Open()
    {
        var tooltips = Tooltip.Tooltips.Where(IsReachable).ToList();
        if (tooltips.Count == 0)
        {
            Refuse();
            return;
        }

        UISounds.Play("sound_Popup");
        ShowCursor(isCrossedOut: false);
        layer.Active = true;
        UpdateTooltipHints(tooltips);

        // Until the mode closes, the stick moves no focus, and no button does anything else.
        ModalStack.InputOwner = this;
        NavigatableControllerGlobal.Instance!.Enabled = false;
        SetOpen(true);
    }

    void SetOpen(bool isOpen)
    {
        IsOpen = isOpen;
        OnOpenChanged.InvokeSafely(isOpen, this);
        openToggle.SetState(isOpen);
    }

    /// <summary>Shows for a moment that there is nothing to read.</summary>
    void Refuse()
    {
        UISounds.Play("sound_Denied");
        ShowCursor(isCrossedOut: true);
        vis.SetInactiveDelayed(RefusalSeconds);
    }

    void ShowCursor(bool isCrossedOut)
    {
        Tween.StopAll(vis);
        SetCursorPosition();
        ring.Offset = default;
        cross.Active = isCrossedOut;
        vis.Active = true;
    }

    /// <summary>Places the cursor where content wants it to begin, or else where the focus is.</summary>
    void SetCursorPosition()
    {
        var first = selectionOverrides.MaxBy(static selection => selection.GetPriority());
        var focus = NavigatableBase.currentElement.Alive;
        if (first is not null && first.GetPriority() >= 0) ViewportPosition = first.GetPosition();
        else ViewportPosition = focus is { IsOnScreen: true } ? focus.GetViewportRect().Centre : new(0.5f);
    }

    void UpdateTooltipHints(List<Tooltip> tooltips)
    {
        foreach (var (hint, tooltip) in hintPool.GetAmountAndReset(tooltips.Count).Zip(tooltips))
        {
            hint.Setup(tooltip);
            hint.Active = true;
        }
    }

    void Update()
    {
        if (CanClose && IsClosingButtonHeld())
        {
            UISounds.Play("sound_Fold");
            Close();
            return;
        }

        if (conditional?.Evaluate() == false) return;

        _gamepadTrackpadProvider.Update(_breakTime);
        Move();
        CheckForOverlaps();
        MoveRing();
    }

    /// <summary>Returns whether the player holds any button that the tooltip mode does not use itself.</summary>
    static bool IsClosingButtonHeld()
    {
        // No foreach, which would allocate: this runs every frame.
        for (int i = 0; i < Player.Actions.Count; i++)
        {
            var action = Player.Actions[i];
            bool isUsed = action.Id is UIHorizontal or UIVertical or Inspect or Tooltipmode or LeftStick or DPad;
            if (!isUsed && (action.IsHeld || action.Negative.IsHeld)) return true;
        }

        return false;
    }

    void Move()
    {
        float scale = SettingID.CursorSpeedTooltip.GetValue(1f) * Canvas!.Height / 1000;
        float reach = moveSpeed * scale * Clock.UnscaledDelta;
        var move = Player.Axis2D(UIHorizontal, UIVertical) * reach
                 + _gamepadTrackpadProvider.MoveDirection * trackpadSensitivity * scale
                 + GetSnap(reach * snapIntensity);

        var limit = Rectangle.Size / 2;
        vis.Offset = Vector2.Clamp(vis.Offset + move, -limit, limit);
    }

    /// <summary>Returns the way that the cursor is drawn towards the middle of the open tooltip's object.</summary>
    Vector2 GetSnap(float maxLength)
    {
        if (_gamepadTrackpadProvider.IsTouching || _currentTooltip.Alive is not { } tooltip) return default;

        var way = (tooltip.GetViewportRect().Centre - ViewportPosition) * Rectangle.Size;
        float length = way.Length();
        return length <= maxLength ? way : way * (maxLength / length);
    }

    /// <summary>Moves the ring off what it explains, whose name it would cover, and around the marker there.</summary>
    void MoveRing()
    {
        var goal = _currentTooltip.Alive is { } tooltip
            ? (GamepadTooltipHint.GetPosition(tooltip) - ViewportPosition) * Rectangle.Size
            : default;
        ring.Offset = Vector2.Lerp(ring.Offset, goal, 1 - MathF.Exp(-RingSharpness * Clock.UnscaledDelta));
    }

    /// <summary>Opens the tooltip of the frontmost object under the cursor that has one.</summary>
    void CheckForOverlaps()
    {
        HitTest.Find(ViewportPosition * Screen.Size, hits);
        Tooltip? newTooltip = null;
        for (int i = 0; i < hits.Count && newTooltip is null; i++)
        {
            if (hits[i].GetInParents<Tooltip>() is { } tooltip && tooltip.ShouldShowHint()) newTooltip = tooltip;
        }

        if (newTooltip == _currentTooltip) return;

        if (newTooltip is null) _currentTooltip.Alive?.RemoveTooltip();
        else newTooltip.ShowTooltipImmediate();
        _currentTooltip = newTooltip;
    }

    /// <summary>Opens and closes the tooltip mode, and closes it for any other device.</summary>
    sealed class Controls(TooltipControllerCursor cursor) : Component
    {
        protected override void OnEnabled()
        {
            Instance = cursor;
            Player[Tooltipmode].Subscribe(ButtonJustPressed, cursor.ToggleMode);
            ControllerManager.OnControllerTypeChanged += OnControllerTypeChanged;
            SceneLoader.OnLocationLoadingStateChanged += CloseOnSceneChange;
        }

        protected override void OnDisabled()
        {
            Player[Tooltipmode].Unsubscribe(ButtonJustPressed, cursor.ToggleMode);
            ControllerManager.OnControllerTypeChanged -= OnControllerTypeChanged;
            SceneLoader.OnLocationLoadingStateChanged -= CloseOnSceneChange;
            cursor.Close();
        }

        void CloseOnSceneChange(SceneLoader.SceneLoadingState state) => cursor.Close();

        void OnControllerTypeChanged(RealControllerType type)
        {
            if (type is not RealControllerType.Joystick) cursor.Close();
        }
    }

    /// <summary>Moves the cursor once a frame while the tooltip mode is open.</summary>
    sealed class Mover(TooltipControllerCursor cursor) : Component
    {
        protected override void OnUpdate() => cursor.Update();
    }
}
