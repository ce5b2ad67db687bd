using System.Numerics;
using Engine;
using static Engine.InputEventType;
using static Framework.InputActionIds;

namespace Framework;

/// <summary>
/// Turns stick, D-pad, arrow key and button input into focus navigation, with auto-repeat for held directions. Also
/// keeps the focus on a usable element whenever no pointer is in use.
/// </summary>
public sealed class NavigatableControllerGlobal : Component
{
    const float holdToRepeatTime = 1;           // seconds before a held direction starts to repeat
    const float holdRepeatingTime = 0.25f;      // seconds between repeated steps
    const float sqrDeadzone = 0.6f;             // squared length that the move axis must exceed
    const float MaxEarlySeconds = 0.5f;         // for which a press waits until the scene takes input
    const float NewPressAngle = 80;             // degrees; a turn this sharp within one frame counts as a new press

    /// <summary>Gives a screen its initial focus.</summary>
    readonly NavigationBehavior defaultSelectionBehaviour =
        CMSManager.Get<NavigationBehaviourTemplate>("navigation_Start").navigationBehavior;

    /// <summary>The toggle without which a held direction repeats from the press on.</summary>
    readonly ScriptableToggle lockRepeatBehindHoldToggle = CMSManager.Get<ScriptableToggle>("toggle_RepeatsAfterHold");

    /// <summary>Whether the focused element is written to the log in every frame, for developers.</summary>
    public bool logCurrentNavigatable;

    readonly PressGuard guard = new(reactionSeconds: 0);
    NavigatableElement? guarded;
    bool isSceneNew;
    long mispressFrame = -1;

    float moveDownTime, repeatingTime;
    double? earlySubmitTime;        // when submit was pressed before the scene took any input
    bool isMoveDown, isRepeating;
    bool isFocusResumed;            // in this frame, on the element that the pointer had left
    bool isFocusLed;                // by keys or a gamepad, until the pointer has taken over
    bool wasUsingPointer;           // in the last frame

    /// <summary>Raised when a held navigation direction is released or turned sharply.</summary>
    public event Action? onMoveUp;

    public static NavigatableControllerGlobal? Instance { get; private set; }

    /// <summary>Whether there is a focused element and it can still take the focus.</summary>
    public static bool IsCurrentNavigatable => NavigatableBase.currentElement.Alive is { IsNavigatableInParent: true };

    /// <summary>
    /// Whether the gamepad or the keyboard leads a focus that is on a world object which has left the screen.
    /// </summary>
    public static bool IsFocusOffScreen =>
        !InputBlocker.IsGameBusy
        && !ControllerManager.IsUsingPointer
        && IsCurrentNavigatable
        && NavigatableBase.currentElement is NavigatableElement3D
        {
            selectOutsideOfScreenBounds: false, IsOnScreen: false,
        };

    /// <summary>
    /// Whether the submit button was pressed in this frame for an element that has just lost the focus. Nothing is
    /// submitted by such a press; code that reads the button itself ignores it too.
    /// </summary>
    public bool IsMispress => mispressFrame == Clock.Frame;

    /// <summary>The navigation direction read in the last update, with each axis from -1 to 1.</summary>
    public Vector2 MoveAxis { get; private set; }

    /// <summary>
    /// The focused element if it may react to this frame's input, else null. An element that gained the focus in this
    /// frame may not, so the press that moved the focus does nothing else.
    /// </summary>
    static NavigatableElement? InputTarget
    {
        get
        {
            if (!IsCurrentNavigatable) return null;

            var current = NavigatableBase.currentElement!;
            return !current.JustSelected && ModalStack.AcceptsInput(current.Object) ? current : null;
        }
    }

    /// <summary>
    /// The focused element if a direction may move the focus away from it in this frame, else null. One that the
    /// pointer had left counts although its highlight has only just come back, or the first press would seem to do
    /// nothing.
    /// </summary>
    NavigatableElement? MoveTarget
    {
        get
        {
            var current = NavigatableBase.currentElement;
            return isFocusResumed && ModalStack.AcceptsInput(current!.Object) ? current : InputTarget;
        }
    }

    /// <summary>
    /// Restarts the auto-repeat delay of a held direction, lengthened by the given number of seconds.
    /// </summary>
    public void ResetRepeat(float extraWaitTime)
    {
        repeatingTime = 0;
        isRepeating = false;
        moveDownTime = -extraWaitTime;
    }

    protected override void OnCreated()
    {
        Instance = this;
        lockRepeatBehindHoldToggle.SetState(true);
    }

    protected override void OnEnabled()
    {
        var player = InputPlayer.Instance!;
        player[UISubmit].Subscribe(ButtonJustPressed, UpdateSubmit);
        player[UICancel].Subscribe(ButtonJustPressed, UpdateCancel);
        player[VariableInput].Subscribe(ButtonJustPressed, UpdateVariableInput);
        SceneLoader.OnLocationLoadingStateChanged += OnLocationLoadingStateChanged;
    }

    protected override void OnDisabled()
    {
        var player = InputPlayer.Instance!;
        player[UISubmit].Unsubscribe(ButtonJustPressed, UpdateSubmit);
        player[UICancel].Unsubscribe(ButtonJustPressed, UpdateCancel);
        player[VariableInput].Unsubscribe(ButtonJustPressed, UpdateVariableInput);
        SceneLoader.OnLocationLoadingStateChanged -= OnLocationLoadingStateChanged;
    }

    protected override void OnUpdate()
    {
        if (InputBlocker.IsGameBusy) return;
        if (logCurrentNavigatable)
            Log.Message($"[NCG]{NavigatableBase.currentElement?.Object.Name ?? "Null Selected"}");

        isFocusResumed = false;
        NavigatableBase.ApplyFocusRequests();
        if (ControllerManager.IsUsingPointer) LeaveFocus();
        else RestoreFocus();
        wasUsingPointer = ControllerManager.IsUsingPointer;
        GuardSubmit(isChosen: false);
        HandleAxis();
        HandleMove();
        GuardSubmit(isChosen: true);
        HandleEarlySubmit();
    }

    /// <summary>
    /// Takes the highlight off the element to which keys or a gamepad have led when the pointer takes over and is
    /// elsewhere, just as if the pointer had left the element.
    /// </summary>
    void LeaveFocus()
    {
        isSceneNew = false;
        bool hasPointerHovered = wasUsingPointer;       // it begins to in the frame after it has taken over
        if (!isFocusLed || !hasPointerHovered) return;

        isFocusLed = false;
        if (NavigatableBase.currentElement.Alive is { Selected: true, IsPointerOver: false } left) left.Deselect();
    }

    /// <summary>Moves the focus to a usable element if it is missing or blocked.</summary>
    void RestoreFocus()
    {
        isFocusLed = true;
        var current = NavigatableBase.currentElement;
        if (!IsCurrentNavigatable)
        {
            ReplaceFocus(current);
        }
        else if (!current!.Selected)
        {
            current.SetSelected();
            isFocusResumed = NavigatableBase.currentElement == current;
        }
    }

    /// <summary>
    /// Moves the UI focus away from an element that can no longer have it. If a modal layer offers nothing to focus,
    /// the element behind it only loses its highlight.
    /// </summary>
    void ReplaceFocus(NavigatableElement? lost)
    {
        if (FindReplacement(lost) is { } replacement) replacement.SetSelected();
        else if (lost is { Selected: true } && ModalStack.IsBlocked(lost.Object)) lost.Deselect();
    }

    /// <summary>
    /// Picks the successor of a UI element that can no longer have the focus: the element around it, such as the row of
    /// a slider that is for the pointer only, else another member of its group, else the last usable element that had
    /// the focus, else the default element of the top modal layer or of the screen.
    /// </summary>
    NavigatableBase? FindReplacement(NavigatableElement? lost) =>
        FindEnclosing(lost)
        ?? lost?.parent?.LastOrDefaultOrFirst()
        ?? FocusHistory.LatestNavigatable
        ?? NavigatableGroup.OfTopModal?.LastOrDefaultOrFirst()
        ?? defaultSelectionBehaviour.GetNextNavigatable(default);

    static NavigatableElement? FindEnclosing(NavigatableElement? lost)
    {
        var enclosing = lost.Alive?.Object.Parent?.GetInParents<NavigatableElement>();
        return enclosing is { IsNavigatableInParent: true } ? enclosing : null;
    }

    void HandleAxis()
    {
        var axis = InputPlayer.Instance!.Axis2D(UIHorizontal, UIVertical);
        if (LocationControllerCursor.OwnsStick) axis = default;
        if (GetAngle(MoveAxis, axis) >= NewPressAngle) ReleaseMove();
        MoveAxis = axis;
    }

    /// <summary>
    /// Returns the angle between two vectors in degrees, or 0 if either is too short to have a direction.
    /// </summary>
    static float GetAngle(Vector2 a, Vector2 b)
    {
        float lengths = a.Length() * b.Length();
        if (lengths <= 1e-15f) return 0;

        return float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector2.Dot(a, b) / lengths, -1, 1)));
    }

    void HandleMove()
    {
        if (MoveAxis.LengthSquared() <= sqrDeadzone)
        {
            if (isMoveDown) ReleaseMove();
            return;
        }

        if (isMoveDown)
        {
            RepeatMove();
            return;
        }

        isMoveDown = true;
        ResetRepeat(0);
        MoveTarget?.HandleMoveInput(MoveAxis);
    }

    void RepeatMove()
    {
        moveDownTime += Clock.UnscaledDelta;
        isRepeating |= moveDownTime > holdToRepeatTime;
        if (!isRepeating && lockRepeatBehindHoldToggle.on) return;

        repeatingTime += Clock.UnscaledDelta;
        if (repeatingTime < holdRepeatingTime) return;

        repeatingTime -= holdRepeatingTime;
        MoveTarget?.HandleMoveInput(MoveAxis);
    }

    void ReleaseMove()
    {
        isMoveDown = false;
        onMoveUp?.Invoke();
    }

    /// <summary>
    /// Notes what the submit button would submit now. If the focus is there only because a scene or a layer has opened or
    /// closed, a second press is still meant for the element that had the focus before.
    /// </summary>
    void GuardSubmit(bool isChosen)
    {
        if (ControllerManager.IsUsingPointer)
        {
            guarded = null;
            return;
        }
        if (!IsCurrentNavigatable) return;

        var (previous, current) = (guarded, NavigatableBase.currentElement!);
        if (current == previous) return;

        bool isReplaced = isSceneNew
            || current.ignoresRepeatedSubmit
            || previous is { IsNavigatableInParent: false } && !IsInSameLayer(previous, current);
        guard.Follow(current.Object, isChosen || !isReplaced);
        guarded = current;
        isSceneNew = false;
    }

    static bool IsInSameLayer(NavigatableElement a, NavigatableElement b) =>
        a.Object.GetInParents<Modal>() == b.Object.GetInParents<Modal>();

    void UpdateSubmit(InputEvent e)
    {
        GuardSubmit(isChosen: false);
        bool isMeant = guard.AcceptPress() && !(isSceneNew && guard.IsRepeatedPress);
        if (!isMeant) mispressFrame = Clock.Frame;
        bool isEarly = SceneLoader.LoadingState is SceneLoader.SceneLoadingState.FadeIn;
        earlySubmitTime = isEarly && !guard.IsRepeatedPress ? Clock.UnscaledTime : null;
        if (isEarly || !isMeant || InputTarget is not { } target) return;

        // The pointer cannot reach it yet either.
        if (!ModalStack.IsBeingUncovered(target.Object)) target.HandleSubmitInput();
    }

    /// <summary>
    /// Submits the first focus of a scene if the button was pressed while the loading screen was fading away: the
    /// player saw the scene already.
    /// </summary>
    void HandleEarlySubmit()
    {
        bool isWaiting = Clock.UnscaledTime - earlySubmitTime < MaxEarlySeconds;
        if (!isWaiting || InputTarget is not { } target) return;

        earlySubmitTime = null;
        target.HandleSubmitInput();
    }

    static void UpdateVariableInput(InputEvent e) => InputTarget?.HandleVariableActionInput();

    static void UpdateCancel(InputEvent e)
    {
        if (ModalStack.HasTopChanged) return;

        // A modal layer can be left wherever the pointer is, and also when it has nothing to focus.
        bool hasVisibleFocus = IsCurrentNavigatable && !ControllerManager.IsUsingPointer;
        if (!hasVisibleFocus && NavigatableGroup.OfTopModal is { } group) group.HandleCancelInput();
        else InputTarget?.HandleCancelInput();
    }

    void OnLocationLoadingStateChanged(SceneLoader.SceneLoadingState state)
    {
        if (state is not SceneLoader.SceneLoadingState.BeforeFadeOut) return;

        NavigatableBase.ResetSelection();
        isSceneNew = !SceneLoader.LoadingFromEmptyScene;
    }
}
