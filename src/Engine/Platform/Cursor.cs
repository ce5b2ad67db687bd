using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The operating system's mouse cursor: its image, visibility and confinement to the window.</summary>
public static unsafe class Cursor
{
    [OutlivesRestart("the window keeps it")] static bool isVisible = true;
    [OutlivesRestart("the window keeps it")] static bool isConfined;
    [OutlivesRestart("the window keeps it")] static SDL_Cursor* handle;

    public static bool IsVisible
    {
        get => isVisible;
        set
        {
            isVisible = value;
            if (!Window.IsOpen) return;

            if (value) SDL_ShowCursor();
            else SDL_HideCursor();
        }
    }

    /// <summary>Whether the mouse cursor is kept inside the window while the window has the focus.</summary>
    public static bool IsConfined
    {
        get => isConfined;
        set
        {
            isConfined = value;
            if (Window.IsOpen) SDL_SetWindowMouseGrab(Window.Handle, value);
        }
    }

    /// <summary>Sets the cursor's image. The picture is shown at half its size, times the display's scale.</summary>
    /// <param name="hotSpot">The point that clicks, in the picture's units from its top left corner.</param>
    public static void SetImage(Picture picture, Vector2 hotSpot)
    {
        if (!Window.IsOpen) return;

        float scale = Display.Scale / 2;
        var surface = Window.CreateSurface(picture, picture.FullSize * scale);
        int hotX = (int)(hotSpot.X * scale) + RasterImage.Margin;
        int hotY = (int)(hotSpot.Y * scale) + RasterImage.Margin;

        var previous = handle;
        handle = SDL_CreateColorCursor(surface, hotX, hotY);
        SDL_SetCursor(handle);
        if (previous is not null) SDL_DestroyCursor(previous);
        SDL_DestroySurface(surface);
    }
}
