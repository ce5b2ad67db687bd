using System.Numerics;

namespace Engine;

/// <summary>Numbered as their pictures lie on the sheet of glyphs, behind the mouse's movements and its wheel.</summary>
public enum PointerButton { Left = 3, Middle, Right, Back, Forward }

/// <summary>The mouse, or the finger that stands for it. Positions are pixels of the window, counted from its lower left.</summary>
public static class Pointer
{
    static uint held, down, up;

    public static Vector2 Position { get; private set; }

    /// <summary>Notches of the wheel in this frame: up and right are positive.</summary>
    public static Vector2 Scroll { get; private set; }

    public static bool IsHeld(PointerButton button) => (held & Bit(button)) != 0;
    public static bool WentDown(PointerButton button) => (down & Bit(button)) != 0;
    public static bool WentUp(PointerButton button) => (up & Bit(button)) != 0;

    internal static void BeginFrame() => (down, up, Scroll) = (0, 0, default);
    internal static void HandleMotion(Vector2 position) => Position = position;
    internal static void HandleWheel(Vector2 notches) => Scroll += notches;

    internal static void HandleButton(PointerButton button, bool isDown)
    {
        if (isDown) (held, down) = (held | Bit(button), down | Bit(button));
        else (held, up) = (held & ~Bit(button), up | Bit(button));
        if (isDown) LastController.Record(ControllerKind.Mouse);
    }

    static uint Bit(PointerButton button) => 1u << (int)button;
}
