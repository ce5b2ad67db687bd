using System.Numerics;
using SDL;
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

    /// <summary>The drawing is shown at half its size, so that it is crisp on fine screens too.</summary>
    /// <param name="tip">Where the point of the arrow lies in the drawing, from its upper left.</param>
    public static void SetImage(Picture drawing, Vector2 tip)
    {
        if (!Window.IsOpen) return;
        float scale = SDL_GetWindowDisplayScale(Window.Handle) / Window.PixelDensity / 2;
        var surface = Window.CreateSurface(drawing, drawing.FullSize * scale);
        var old = picture;
        picture = SDL_CreateColorCursor(surface, (int)(tip.X * scale) + RasterImage.Margin, (int)(tip.Y * scale) + RasterImage.Margin);
        SDL_SetCursor(picture);
        if (old is not null) SDL_DestroyCursor(old);
        SDL_DestroySurface(surface);
    }
}
