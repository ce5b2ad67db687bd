namespace Engine;

/// <summary>
/// Decides which objects may get input, given the open <see cref="Modal"/> layers. Hit testing, focus navigation and
/// hotkeys already obey the decision; code that reads input actions itself calls <see cref="AcceptsInput"/> first.
/// </summary>
public static class ModalStack
{
    static readonly List<Modal> enabled = [];
    static Modal? topAtFrameStart;
    static SceneObject? ownerAtFrameStart;

    /// <summary>
    /// An object that alone reacts to buttons and sticks at present, such as a cursor in a mode of its own, or null. It
    /// neither covers what lies behind it nor takes the pointer away.
    /// </summary>
    public static SceneObject? InputOwner { get => field.Alive; set; }

    /// <summary>The open modal layer that is drawn in front of all others, or null when no layer is open.</summary>
    public static Modal? Top
    {
        get
        {
            Modal? top = null;
            foreach (var modal in enabled)
            {
                if (modal.IsOpen && (top is null || DrawOrder.IsInFront(modal.Object, top.Object))) top = modal;
            }
            return top;
        }
    }

    /// <summary>Whether the top modal layer differs from the one with which this frame began.</summary>
    public static bool HasTopChanged => Top != topAtFrameStart;

    /// <summary>Returns whether a UI or world object lies behind an open modal layer that does not exempt it.</summary>
    public static bool IsBlocked(SceneObject target)
    {
        foreach (var modal in enabled)
        {
            if (modal.Blocks(target)) return true;
        }
        return false;
    }

    /// <summary>
    /// Returns whether an object lies behind a modal layer that is fading out. It gets input again, but a button that
    /// is pressed twice is still meant for the layer.
    /// </summary>
    public static bool IsBeingUncovered(SceneObject target)
    {
        foreach (var modal in enabled)
        {
            if (modal.IsUncovering(target)) return true;
        }
        return false;
    }

    /// <summary>
    /// Returns whether an object may react to this frame's input: no modal layer blocks it, no other object owns the
    /// input, and neither has changed during the frame. The last rule keeps one press from acting on two layers.
    /// </summary>
    public static bool AcceptsInput(SceneObject target) =>
        !IsBlocked(target) && !HasTopChanged && IsOwner(target, InputOwner) && IsOwner(target, ownerAtFrameStart);

    internal static void BeginFrame()
    {
        topAtFrameStart = Top;
        ownerAtFrameStart = InputOwner;
    }

    internal static void Add(Modal modal) => enabled.Add(modal);
    internal static void Remove(Modal modal) => enabled.Remove(modal);

    static bool IsOwner(SceneObject target, SceneObject? owner) => owner is null || owner == target;
}
