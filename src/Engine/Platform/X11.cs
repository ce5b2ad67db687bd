using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Handles two events of the X11 window system that SDL does not: errors, and a destroyed window.</summary>
static unsafe class X11
{
    const int DestroyNotify = 17;

    /// <summary>Installs the X11 error handler and event hook. Does nothing under other window systems.</summary>
    public static void InstallHandlers()
    {
        if (SDL_GetCurrentVideoDriver() != "x11") return;

        XSetErrorHandler(&IgnoreError);
        SDL_SetX11EventHook(&ReportDestroyedWindow, 0);
    }

    [DllImport("libX11.so.6")]
    static extern nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);

    /// <summary>
    /// Ignores an X11 protocol error. The default handler ends the process, so a broken graphics driver could not be
    /// explained to the player.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int IgnoreError(nint display, nint error) => 0;

    /// <summary>Posts SDL's "window destroyed" event when another X11 client has destroyed the game's window.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool ReportDestroyedWindow(nint userData, nint xEvent)
    {
        var notification = (DestroyWindowEvent*)xEvent;
        if (notification->Type == DestroyNotify && Window.IsOpen && notification->Window == GetWindowId())
            SystemEvents.Post(SDL_EventType.SDL_EVENT_WINDOW_DESTROYED);

        return true;        // SDL processes the event as well
    }

    static long GetWindowId() =>
        SDL_GetNumberProperty(SDL_GetWindowProperties(Window.Handle), SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);

    /// <summary>The memory layout of the X11 event that reports a destroyed window.</summary>
    readonly record struct DestroyWindowEvent(
        int Type, nint Serial, int IsSentByClient, nint Display, nint Receiver, nint Window);
}
