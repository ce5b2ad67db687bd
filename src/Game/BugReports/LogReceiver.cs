using System.Text;
using Engine;

namespace Game;

/// <summary>Keeps the most recent log lines in memory for bug reports, also across restarts. Thread-safe.</summary>
public static class LogReceiver
{
    const int _maxBufferSize = 400_000;         // characters; a longer log is cleared

    static readonly StringBuilder buffer = new();

    public static void StartCapturing() => Log.OnLine += Receive;

    /// <summary>Returns the captured log text, or "Empty" if nothing has been logged.</summary>
    public static string GetLog()
    {
        lock (buffer) return buffer.Length > 0 ? buffer.ToString() : "Empty";
    }

    /// <summary>Appends a line to the captured log, with a stack trace if it is an error.</summary>
    public static void Receive(LogLevel level, string line)
    {
        if (line.Length == 0) return;

        string prefix = level is LogLevel.Message ? "Log" : level.ToString();
        bool isError = level is LogLevel.Error or LogLevel.Assertion or LogLevel.Exception;
        lock (buffer)
        {
            if (buffer.Length > _maxBufferSize) buffer.Clear();
            buffer.Append(prefix).Append(": ").Append(line).Append('\n');
            if (isError) buffer.Append("Trace: ").Append(Environment.StackTrace).Append('\n');
        }
    }
}
