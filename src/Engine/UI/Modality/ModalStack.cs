namespace Engine;

/// <summary>
/// Decides which objects may get input, given the open <see cref="Modal"/> layers. Hit testing, focus navigation and
/// hotkeys already obey the decision; code that reads input actions itself calls <see cref="AcceptsInput"/> first.
/// </summary>
public static class ModalStack
{
    static readonly List<Modal> enabled = [];
    static Modal? topAtFrameStart;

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
    /// Returns whether an object may react to this frame's input: no modal layer blocks it, and the top layer has not
    /// changed during the frame. The second rule keeps one press from acting on two layers.
    /// </summary>
    public static bool AcceptsInput(SceneObject target) => !IsBlocked(target) && !HasTopChanged;

    internal static void BeginFrame() => topAtFrameStart = Top;
    internal static void Add(Modal modal) => enabled.Add(modal);
    internal static void Remove(Modal modal) => enabled.Remove(modal);
}
