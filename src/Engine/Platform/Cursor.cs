using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine;

/// <summary>The arrow that the system draws for the mouse.</summary>
public static unsafe class Cursor
{
    [OutlivesRestart("the window keeps it")] static bool isVisible = true, isConfined;
    [OutlivesRestart("the window keeps it")] static SDL_Cursor* picture;

    public static bool IsVisible
    {
        get => isVisible;
        set
        {
            isVisible = value;
            if (!Window.IsOpen) return;
            if (value) SDL_ShowCursor(); else SDL_HideCursor();
        }
    }

    /// <summary>It cannot leave the window while the game has the focus.</summary>
    public static bool IsConfined
    {
        get => isConfined;
        set
        {
            isConfined = value;
            if (Window.IsOpen) SDL_SetWindowMouseGrab(Window.Handle, value);
        }
    }

    /// <param name="tipX">Where its tip lies, in pixels from the upper left.</param>
    public static void SetPicture(SKBitmap drawing, int tipX, int tipY)
    {
        if (!Window.IsOpen) return;
        var surface = Window.ToSurface(drawing);
        var old = picture;
        picture = SDL_CreateColorCursor(surface, tipX, tipY);
        SDL_SetCursor(picture);
        if (old is not null) SDL_DestroyCursor(old);
        SDL_DestroySurface(surface);
    }
}
