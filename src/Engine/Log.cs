namespace Engine;

/// <summary>The severity of a log line.</summary>
public enum LogLevel { Error = 0, Assertion = 1, Warning = 2, Message = 3, Exception = 4 }

/// <summary>The game's log. Lines go to the console and to any listeners. Can be used on any thread.</summary>
public static class Log
{
    /// <summary>Raised for every log line, on the thread that logs it.</summary>
    public static event Action<LogLevel, string> OnLine = WriteToConsole;

    public static void Message(string line) => OnLine(LogLevel.Message, line);
    public static void Warning(string line) => OnLine(LogLevel.Warning, line);
    public static void Error(string line) => OnLine(LogLevel.Error, line);
    public static void Exception(object? source, Exception error) => OnLine(LogLevel.Exception, $"[{source}] {error}");

    /// <summary>
    /// Calls a callback and logs any exception instead of letting it end the frame. Pass a static lambda, so that the
    /// call does not allocate.
    /// </summary>
    public static void Guard<T>(T target, Action<T> callback)
    {
        try
        {
            callback(target);
        }
        catch (Exception error)
        {
            Exception(target, error);
        }
    }

    static void WriteToConsole(LogLevel level, string line)
    {
        try
        {
            (level is LogLevel.Message ? Console.Out : Console.Error).WriteLine(line);
        }
        catch (IOException)
        {
            // The terminal was closed. The save that follows its SIGHUP must not fail over a log line.
        }
    }
}
