using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Thrown when the game cannot start for a reason that the player can do something about, such as a missing display
/// or a second copy of the game. The message is written for the player.
/// </summary>
public sealed class StartError(string message, Exception? cause = null) : Exception(message, cause)
{
    /// <summary>
    /// Reports an error that occurred before there was a window: on the console, and on Windows and macOS also in a
    /// system message box.
    /// </summary>
    public static unsafe void Show(Exception error)
    {
        Console.Error.WriteLine(error.Message);
        if (OperatingSystem.IsWindows() || OperatingSystem.IsMacOS())
            SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, "", error.Message, null);
    }
}
