using System.Numerics;

namespace Engine;

/// <summary>
/// Tells things what the pointer does to them, in the interface and, behind it, in the world. Also keeps which object is
/// selected: who moves the selection is not decided here.
/// </summary>
public static class PointerEvents
{
    const float DragBegins = 0.008f;            // of the screen's height

    /// <summary>A button that is held, and what it was pressed on.</summary>
    sealed class Press
    {
        public Vector2 Start;
        public SceneObject? Pressed, Clicked, Dragged;
        public bool IsHeld, IsDragging;
    }

    static readonly PointerButton[] buttons = Enum.GetValues<PointerButton>();
    static readonly Dictionary<PointerButton, Press> presses = [];
    static readonly List<SceneObject> hits = [], hovered = [], chain = [];
    static Vector2 position;

    /// <summary>The frontmost thing under the pointer.</summary>
    public static SceneObject? Hovered { get; private set; }

    public static SceneObject? Selected { get; private set; }
    public static bool IsChangingSelection { get; private set; }

    /// <summary>While false the pointer is dead, and over nothing. An alert can always be answered.</summary>
    public static bool IsEnabled { get => field || Alert.IsOpen; set; } = true;

    /// <summary>While it says so, the pointer enters nothing new: the view is being dragged along below it.</summary>
    public static Func<bool>? IsHoverSuspended { get; set; }

    /// <param name="layers">One bit for each layer.</param>
    public static bool IsOver(uint layers) => Hovered.Alive is { } thing && (layers >> thing.Layer & 1) != 0;

    public static void Select(SceneObject? next, PointerEvent? e = null)
    {
        if (next == Selected || IsChangingSelection) return;
        IsChangingSelection = true;
        var last = Selected.Alive;
        Selected = next;
        last?.Dispatch<ISelectHandler>(handler => handler.OnDeselect(e), includeDisabled: true);
        next?.Dispatch<ISelectHandler>(handler => handler.OnSelect(e));
        IsChangingSelection = false;
    }

    internal static void Update()
    {
        var moved = Pointer.Position - position;
        position = Pointer.Position;
        HitTest.Find(position, hits);
        Hovered = IsEnabled && hits.Count > 0 ? hits[0] : null;
        Hover();
        foreach (var button in buttons) Follow(button, moved);
        if (Pointer.Scroll != default) Nearest<IScrollHandler>(Hovered)?.Dispatch<IScrollHandler>(handler => handler.OnScroll(At(Pointer.Scroll)));
    }

    static void Hover()
    {
        chain.Clear();
        for (var it = Hovered; it is not null; it = it.Parent) chain.Add(it);
        for (int i = 0; i < hovered.Count; i++)
            if (!chain.Contains(hovered[i])) hovered[i].Alive?.Dispatch<IHoverHandler>(static handler => handler.OnPointerExit(At()), includeDisabled: true);
        if (IsHoverSuspended?.Invoke() == true)
        {
            hovered.RemoveAll(static left => !chain.Contains(left));
            return;
        }
        for (int i = 0; i < chain.Count; i++)
            if (!hovered.Contains(chain[i])) chain[i].Dispatch<IHoverHandler>(static handler => handler.OnPointerEnter(At()));
        hovered.Clear();
        hovered.AddRange(chain);
    }

    static void Follow(PointerButton button, Vector2 moved)
    {
        bool wentDown = IsEnabled && Pointer.WentDown(button);
        bool wentUp = !IsEnabled || Pointer.WentUp(button) || !Pointer.IsHeld(button);      // it may have been let go while the game was asleep
        if (!wentDown && !presses.ContainsKey(button)) return;
        if (!presses.TryGetValue(button, out var press)) presses[button] = press = new();
        if (wentUp && press.IsHeld) End(press, button);
        if (wentDown) Begin(press, button);
        if (press.IsHeld && moved != default) Drag(press, button, moved);
        if (wentDown && !Pointer.IsHeld(button)) End(press, button);                    // a click shorter than a frame
    }

    static void Begin(Press press, PointerButton button)
    {
        (press.IsHeld, press.IsDragging, press.Start) = (true, false, position);
        press.Pressed = Nearest<IPressHandler>(Hovered);
        press.Clicked = NearestToClick(button);
        press.Dragged = Nearest<IDragHandler>(Hovered);
        if (Selected is not null && !chain.Contains(Selected)) Select(null, At(button: button));
        press.Pressed?.Dispatch<IPressHandler>(handler => handler.OnPointerDown(At(button: button)));
    }

    static void Drag(Press press, PointerButton button, Vector2 moved)
    {
        if (press.Dragged.Alive is not { } dragged) return;
        if (!press.IsDragging)
        {
            if (Vector2.Distance(position, press.Start) < DragBegins * Screen.Size.Y) return;
            press.IsDragging = true;
            moved = position - press.Start;
            dragged.Dispatch<IDragHandler>(handler => handler.OnBeginDrag(At(moved, button) with { Position = press.Start }));
        }
        dragged.Dispatch<IDragHandler>(handler => handler.OnDrag(At(moved, button)));
    }

    static void End(Press press, PointerButton button)
    {
        press.IsHeld = false;
        press.Pressed.Alive?.Dispatch<IPressHandler>(handler => handler.OnPointerUp(At(button: button)), includeDisabled: true);
        if (press.IsDragging) press.Dragged.Alive?.Dispatch<IDragHandler>(handler => handler.OnEndDrag(At(button: button)), includeDisabled: true);
        else if (press.Clicked.Alive is { } clicked && clicked == NearestToClick(button)) Click(clicked, button);
    }

    static void Click(SceneObject clicked, PointerButton button)
    {
        if (!clicked.Dispatch<IClickHandler>(handler => handler.OnPointerClick(At(button: button)))) clicked.Dispatch<ISubmitHandler>(static handler => handler.OnSubmit());
    }

    static SceneObject? NearestToClick(PointerButton button)
    {
        for (var it = Hovered; it is not null; it = it.Parent)
            if (it.HasHandler<IClickHandler>() || button == PointerButton.Left && it.HasHandler<ISubmitHandler>()) return it;
        return null;
    }

    static SceneObject? Nearest<T>(SceneObject? start) where T : class
    {
        for (var it = start; it is not null; it = it.Parent)
            if (it.HasHandler<T>()) return it;
        return null;
    }

    static PointerEvent At(Vector2 change = default, PointerButton button = PointerButton.Left) => new(Hovered, position, change, button);
}
