namespace Game.Tests;

/// <summary>Reads what the game has logged during a part of a test.</summary>
public static class TestLog
{
    /// <summary>
    /// Returns the lines that were logged since the log had the given length. The game clears a full log, and then all
    /// of it is newer.
    /// </summary>
    public static string GetLinesSince(int length)
    {
        string log = LogReceiver.GetLog();
        return log.Length < length ? log : log[length..];
    }
}
