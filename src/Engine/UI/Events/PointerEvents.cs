using System.Numerics;

namespace Engine;

/// <summary>
/// Turns mouse and touch input into hover, press, click, drag and scroll events for UI and world objects. Also stores
/// the selected object, such as the text field being edited.
/// </summary>
public static class PointerEvents
{
    const float DragThreshold = 0.008f;         // fraction of the screen height

    static readonly PointerButton[] buttons = Enum.GetValues<PointerButton>();

    // By the number of the button, because precompiled code allocates whenever a dictionary compares an enum.
    static readonly Dictionary<int, Press> presses = [];

    static readonly List<SceneObject> hits = [];
    static readonly List<SceneObject> hoverChain = [];      // the hovered object and its unblocked ancestors
    static readonly List<SceneObject> previousChain = [];   // the same for where the pointer was in the last frame
    static readonly List<SceneObject> entered = [];         // objects that got an enter event and no exit event yet
    static readonly HashSet<SceneObject> interrupted = [];  // entered objects that were deactivated since
    static Vector2 position, restingPosition;
    static bool wasEnabled;

    /// <summary>The frontmost object under the pointer, or null.</summary>
    public static SceneObject? Hovered { get; private set; }

    /// <summary>The object last passed to <see cref="Select"/>. A pointer press elsewhere deselects it.</summary>
    public static SceneObject? Selected { get; private set; }

    public static bool IsChangingSelection { get; private set; }

    /// <summary>
    /// Whether the latest press was meant for something that has just gone from under the pointer. Nothing is clicked by
    /// such a press; code that reads pointer buttons itself ignores it too.
    /// </summary>
    public static bool IsMisclick { get; private set; }

    /// <summary>
    /// Whether the pointer hovers and presses anything. Always reads true while an alert is open, and while a finger
    /// touches the screen.
    /// </summary>
    public static bool IsEnabled { get => field || Alert.IsOpen || Touches.Count > 0; set; } = true;

    /// <summary>
    /// A predicate that postpones pointer enter (hover) events while it returns true, such as during a camera drag. A
    /// press that is held meanwhile is no click.
    /// </summary>
    public static Func<bool>? IsHoverSuspended { get; set; }

    /// <summary>Whether the enter events that <see cref="IsHoverSuspended"/> holds back are never sent.</summary>
    public static bool DropsSuspendedHover { get; set; }

    // Created anew after a restart of the game, with which the clock begins again.
    static PressGuard Guard => field ??= new(reactionSeconds: 0.4f);

    /// <summary>
    /// Changes the selected object and sends deselect and select events. Ignored from within those events.
    /// </summary>
    public static void Select(SceneObject? next, PointerEvent? e = null)
    {
        if (next == Selected || IsChangingSelection) return;

        IsChangingSelection = true;
        var previous = Selected.Alive;
        Selected = next;
        previous?.Dispatch<ISelectHandler>(handler => handler.OnDeselect(e), includeDisabled: true);
        next?.Dispatch<ISelectHandler>(handler => handler.OnSelect(e));
        IsChangingSelection = false;
    }

    /// <summary>Keeps what is pressed now from being clicked when the button or the finger is lifted.</summary>
    public static void CancelClick()
    {
        foreach (var press in presses.Values) press.ClickTarget = null;
    }

    /// <summary>
    /// Notes that an object was deactivated. Even if it is active again by the next frame, it is exited and entered
    /// anew, because its components have forgotten the pointer.
    /// </summary>
    internal static void Interrupt(SceneObject target)
    {
        if (entered.Contains(target)) interrupted.Add(target);
    }

    internal static void Update()
    {
        var movement = Pointer.Position - position;
        position = Pointer.Position;
        if (IsEnabled) HitTest.Find(position, hits);
        Hovered = IsEnabled && hits.Count > 0 ? hits[0] : null;

        UpdateHover();
        GuardPresses(movement);
        foreach (var button in buttons) UpdateButton(button, movement);
        if (Pointer.Scroll != default) SendScroll();
    }

    static void UpdateHover()
    {
        // Events bubble up along this chain, so they never leave a modal layer.
        ListUnblocked(Hovered, hoverChain);

        for (int i = 0; i < entered.Count;)
        {
            var target = entered[i];
            bool isInterrupted = interrupted.Remove(target);
            if (!isInterrupted && hoverChain.Contains(target))
            {
                i++;
                continue;
            }

            entered.RemoveAt(i);
            SendExit(target);
        }

        bool isSuspended = IsHoverSuspended?.Invoke() == true;
        if (isSuspended && !DropsSuspendedHover) return;

        for (int i = 0; i < hoverChain.Count; i++)
        {
            if (!isSuspended && !entered.Contains(hoverChain[i])) SendEnter(hoverChain[i]);
        }

        entered.Clear();
        entered.AddRange(hoverChain);
    }

    /// <summary>Lists an object and its ancestors, up to the first that a modal layer blocks.</summary>
    static void ListUnblocked(SceneObject? target, List<SceneObject> chain)
    {
        chain.Clear();
        for (; target is not null && !ModalStack.IsBlocked(target); target = target.Parent) chain.Add(target);
    }

    /// <summary>Finds out whether the pointer has gone to its target, or the target has come to the pointer.</summary>
    static void GuardPresses(Vector2 movement)
    {
        bool isChosen = !wasEnabled;
        wasEnabled = IsEnabled;
        if (!IsEnabled) return;

        var target = FindPressable(hoverChain);
        if (Vector2.Distance(position, restingPosition) > DragThreshold * Screen.Size.Y)
        {
            restingPosition = position;
            isChosen = true;
        }
        else if (movement != default && target != Guard.Target)
        {
            // A slow pointer may have crossed the target's edge.
            HitTest.Find(position - movement, hits);
            ListUnblocked(hits.Count > 0 ? hits[0] : null, previousChain);
            isChosen |= FindPressable(previousChain) != target;
            previousChain.Clear();
        }

        Guard.Follow(target, isChosen);
    }

    /// <summary>Returns the innermost object of a chain that reacts to presses or, if none does, the first.</summary>
    static SceneObject? FindPressable(List<SceneObject> chain) =>
        chain.Find(IsPressable) ?? (chain.Count > 0 ? chain[0] : null);

    static bool IsPressable(SceneObject target) =>
        target.HasHandler<ISubmitHandler>() || target.HasHandler<IClickHandler>() || target.HasHandler<IPressHandler>();

    static void SendEnter(SceneObject target) =>
        target.Dispatch<IHoverHandler>(static handler => handler.OnPointerEnter(CreateEvent()));

    static void SendExit(SceneObject target) =>
        target.Alive?.Dispatch<IHoverHandler>(
            static handler => handler.OnPointerExit(CreateEvent()), includeDisabled: true);

    static void SendScroll() =>
        FindHandler<IScrollHandler>()?.Dispatch<IScrollHandler>(
            static handler => handler.OnScroll(CreateEvent(delta: Pointer.Scroll)));

    static void UpdateButton(PointerButton button, Vector2 movement)
    {
        bool wentDown = IsEnabled && Pointer.WentDown(button);
        if (!presses.TryGetValue((int)button, out var press))
        {
            if (!wentDown) return;

            press = new();
            presses[(int)button] = press;
        }

        bool isGesture = IsHoverSuspended?.Invoke() == true || Touches.Count > 1;
        if (isGesture) press.ClickTarget = null;

        // The pointer was moved before the button was let go. In a slow frame, that can be a whole drag.
        bool endsWithMovement = IsEnabled && Pointer.WentUp(button) && !wentDown && movement != default;
        if (press.IsHeld && endsWithMovement && !IsBlocked(press)) Drag(press, button, movement);

        // The release event is missing when the button was let go while the game was suspended.
        bool isReleased = !IsEnabled || Pointer.WentUp(button) || !Pointer.IsHeld(button);
        if (press.IsHeld && (isReleased || IsBlocked(press))) EndPress(press, button);
        if (wentDown) BeginPress(press, button);
        if (press.IsHeld && movement != default) Drag(press, button, movement);
        if (wentDown && !Pointer.IsHeld(button)) EndPress(press, button);       // a click shorter than a frame
    }

    /// <summary>
    /// Returns whether a modal layer has opened over the object that a held pointer button would drag.
    /// </summary>
    static bool IsBlocked(Press press) => press.DragTarget.Alive is { } target && ModalStack.IsBlocked(target);

    static void BeginPress(Press press, PointerButton button)
    {
        press.IsHeld = true;
        press.IsDragging = false;
        press.Start = position;
        bool hasTargetGone = FindPressable(hoverChain) != Guard.Target;
        IsMisclick = !Guard.AcceptPress() || hasTargetGone && Guard.IsRepeatedPress;
        press.PressTarget = IsMisclick ? null : FindHandler<IPressHandler>();
        press.ClickTarget = IsMisclick ? null : FindClickTarget(button);
        press.DragTarget = FindHandler<IDragHandler>();

        var e = CreateEvent(button);
        if (Selected is not null && !hoverChain.Contains(Selected)) Select(null, e);
        press.PressTarget?.Dispatch<IPressHandler>(handler => handler.OnPointerDown(e));
    }

    static void Drag(Press press, PointerButton button, Vector2 movement)
    {
        if (press.DragTarget.Alive is not { } target) return;

        if (!press.IsDragging)
        {
            if (Vector2.Distance(position, press.Start) < DragThreshold * Screen.Size.Y) return;

            press.IsDragging = true;
            movement = position - press.Start;
            var start = CreateEvent(button, movement) with { Position = press.Start };
            target.Dispatch<IDragHandler>(handler => handler.OnBeginDrag(start));
        }

        target.Dispatch<IDragHandler>(handler => handler.OnDrag(CreateEvent(button, movement)));
    }

    static void EndPress(Press press, PointerButton button)
    {
        press.IsHeld = false;
        var e = CreateEvent(button);
        press.PressTarget.Alive?.Dispatch<IPressHandler>(handler => handler.OnPointerUp(e), includeDisabled: true);

        if (press.IsDragging)
            press.DragTarget.Alive?.Dispatch<IDragHandler>(handler => handler.OnEndDrag(e), includeDisabled: true);
        else if (press.ClickTarget.Alive is { } target && target == FindClickTarget(button))
            Click(target, e);
    }

    static void Click(SceneObject target, PointerEvent e)
    {
        bool isHandled = target.Dispatch<IClickHandler>(handler => handler.OnPointerClick(e));
        if (!isHandled) target.Dispatch<ISubmitHandler>(static handler => handler.OnSubmit());
    }

    static SceneObject? FindClickTarget(PointerButton button)
    {
        foreach (var target in hoverChain)
        {
            bool isSubmittable = button == PointerButton.Left && target.HasHandler<ISubmitHandler>();
            if (isSubmittable || target.HasHandler<IClickHandler>()) return target;
        }

        return null;
    }

    /// <summary>Returns the nearest object with a handler of type T at or above the hovered object.</summary>
    static SceneObject? FindHandler<T>() where T : class
    {
        foreach (var target in hoverChain)
        {
            if (target.HasHandler<T>()) return target;
        }
        return null;
    }

    static PointerEvent CreateEvent(PointerButton button = PointerButton.Left, Vector2 delta = default) =>
        new(Hovered, position, delta, button);

    /// <summary>
    /// The state of one pointer button: where it was pressed, and which objects get the events of that press.
    /// </summary>
    sealed class Press
    {
        public Vector2 Start;
        public SceneObject? PressTarget, ClickTarget, DragTarget;
        public bool IsHeld, IsDragging;
    }
}
