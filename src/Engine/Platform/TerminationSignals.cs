using System.Runtime.InteropServices;
using SDL;

namespace Engine;

/// <summary>
/// Turns SIGTERM, SIGHUP and SIGINT into a request to close the window, so that the game can save before it ends. The
/// signals are handled until the object is disposed.
/// </summary>
public sealed class TerminationSignals : IDisposable
{
    readonly PosixSignalRegistration[] registrations =
    [
        PosixSignalRegistration.Create(PosixSignal.SIGTERM, RequestClose),
        PosixSignalRegistration.Create(PosixSignal.SIGHUP, RequestClose),
        PosixSignalRegistration.Create(PosixSignal.SIGINT, RequestClose),
    ];

    public void Dispose()
    {
        foreach (var registration in registrations) registration.Dispose();
    }

    static void RequestClose(PosixSignalContext signal)
    {
        signal.Cancel = true;
        SystemEvents.Post(SDL_EventType.SDL_EVENT_QUIT);
    }
}
