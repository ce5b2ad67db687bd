using static SDL.SDL3;

namespace Engine;

/// <summary>The program cannot start on this machine. Its message is for the player, who cannot do anything with a stack trace.</summary>
public sealed class StartError(string message) : Exception(message)
{
    /// <summary>There is no window yet to say it in: where games start without a console, the system shows a box.</summary>
    public static unsafe void Show(Exception error)
    {
        Console.Error.WriteLine(error.Message);
        if (OperatingSystem.IsWindows() || OperatingSystem.IsMacOS())
            SDL_ShowSimpleMessageBox(SDL.SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, "", error.Message, null);
    }
}
