using System.Runtime.InteropServices;
using System.Text;
using Engine;

namespace Game;

/// <summary>Keeps the most recent log lines in memory for bug reports, also across restarts. Thread-safe.</summary>
public static class LogReceiver
{
    const int _maxBufferSizeInBytes = 400_000;          // a longer log is cleared

    [CarriedOver("a report should tell what happened before a restart")]
    static readonly List<byte> buffer = [];             // UTF-8, which takes half the memory of a string

    public static void StartCapturing() => Log.OnLine += Receive;

    /// <summary>Returns the captured log text, or "Empty" if nothing has been logged.</summary>
    public static string GetLog()
    {
        lock (buffer) return buffer.Count > 0 ? Encoding.UTF8.GetString(CollectionsMarshal.AsSpan(buffer)) : "Empty";
    }

    /// <summary>Appends a line to the captured log, with a stack trace if it is an error.</summary>
    public static void Receive(LogLevel level, string line)
    {
        if (line.Length == 0) return;

        string prefix = level is LogLevel.Message ? "Log" : level.ToString();
        bool isError = level is LogLevel.Error or LogLevel.Assertion or LogLevel.Exception;
        lock (buffer)
        {
            if (buffer.Count > _maxBufferSizeInBytes) buffer.Clear();
            Append($"{prefix}: {line}\n");
            if (isError) Append($"Trace: {Environment.StackTrace}\n");
        }
    }

    static void Append(string text)
    {
        int start = buffer.Count;
        CollectionsMarshal.SetCount(buffer, start + Encoding.UTF8.GetByteCount(text));
        Encoding.UTF8.GetBytes(text, CollectionsMarshal.AsSpan(buffer)[start..]);
    }
}
