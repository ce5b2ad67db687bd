using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Thrown when the game cannot start for a reason that the player can do something about, such as a missing display
/// or a second copy of the game.
/// </summary>
/// <param name="textKey">The key of the text that tells the player. "$Detail" in it stands for the detail.</param>
public sealed class StartError(string textKey, string detail, Exception? cause = null)
    : Exception($"{textKey}: {detail}", cause)
{
    public string TextKey => textKey;
    public string Detail => detail;

    /// <summary>
    /// Reports an error that occurred before there was a window: on the console and, if no terminal shows that, in a
    /// system message box. The box needs no OpenGL, and blocks until the player closes it.
    /// </summary>
    public static unsafe void Show(string title, string message)
    {
        Console.Error.WriteLine(message);
        if (Console.IsErrorRedirected)
            SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, message, null);
    }
}
