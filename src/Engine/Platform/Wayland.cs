using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Engine;

/// <summary>Notices that the compositor of the Wayland window system has ended, which SDL may report too late.</summary>
static unsafe class Wayland
{
    [OutlivesRestart("the window stays open")] static nint display;     // 0 under other window systems

    /// <summary>
    /// Whether the Wayland compositor has ended, as at a logout. Swapping the window's buffers could then take forever,
    /// because SDL waits for an answer that can no longer be read.
    /// </summary>
    public static bool HasEnded => display != 0 && wl_display_get_error(display) != 0;

    /// <summary>Begins to watch the compositor that shows the window. Does nothing under other window systems.</summary>
    public static void Watch() => display = SDL_GetPointerProperty(
        SDL_GetWindowProperties(Window.Handle), SDL_PROP_WINDOW_WAYLAND_DISPLAY_POINTER, 0);

    [DllImport("libwayland-client.so.0")]
    static extern int wl_display_get_error(nint display);
}
