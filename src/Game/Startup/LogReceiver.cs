using System.Text;
using Engine;

namespace Game;

/// <summary>Keeps what was logged last, over restarts too, for whoever reports a mistake.</summary>
public static class LogReceiver
{
    const int _maxBufferSize = 400_000;         // characters; then it begins anew

    static readonly StringBuilder buffer = new();

    public static string GetLog()
    {
        lock (buffer) return buffer.Length > 0 ? buffer.ToString() : "Empty";
    }

    public static void StartCapturing() => Log.OnLine += Receive;

    public static void Receive(LogLevel level, string line)
    {
        if (line.Length == 0) return;
        lock (buffer)
        {
            if (buffer.Length > _maxBufferSize) buffer.Clear();
            buffer.Append(level is LogLevel.Message ? "Log" : level.ToString()).Append(": ").Append(line).Append('\n');
            if (level is LogLevel.Error or LogLevel.Assertion or LogLevel.Exception) buffer.Append("Trace: ").Append(Environment.StackTrace).Append('\n');
        }
    }
}
