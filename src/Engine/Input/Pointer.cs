using System.Numerics;

namespace Engine;

/// <summary>The mouse buttons. Each value is the index of the button's icon on the sheet of input glyphs.</summary>
public enum PointerButton { Left = 3, Middle, Right, Back, Forward }

/// <summary>The raw state of the mouse, or of the finger that emulates it, in the current frame.</summary>
public static class Pointer
{
    static uint held, pressedThisFrame, releasedThisFrame;      // one bit for each button

    /// <summary>The pointer's position in pixels from the bottom left of the window.</summary>
    public static Vector2 Position { get; private set; }

    /// <summary>How many notches the mouse wheel turned in this frame. Up and right are positive.</summary>
    public static Vector2 Scroll { get; private set; }

    public static bool IsHeld(PointerButton button) => (held & Bit(button)) != 0;

    /// <summary>Returns whether a mouse button was pressed in this frame.</summary>
    public static bool WentDown(PointerButton button) => (pressedThisFrame & Bit(button)) != 0;

    /// <summary>Returns whether a mouse button was released in this frame.</summary>
    public static bool WentUp(PointerButton button) => (releasedThisFrame & Bit(button)) != 0;

    internal static void BeginFrame()
    {
        pressedThisFrame = 0;
        releasedThisFrame = 0;
        Scroll = Vector2.Zero;
    }

    internal static void HandleMotion(Vector2 position) => Position = position;
    internal static void HandleWheel(Vector2 notches) => Scroll += notches;

    internal static void HandleButton(PointerButton button, bool isDown)
    {
        if (isDown)
        {
            held |= Bit(button);
            pressedThisFrame |= Bit(button);
            LastController.Record(ControllerKind.Mouse);
        }
        else
        {
            held &= ~Bit(button);
            releasedThisFrame |= Bit(button);
        }
    }

    static uint Bit(PointerButton button) => 1u << (int)button;
}
