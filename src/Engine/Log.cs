namespace Engine;

public enum LogLevel { Error = 0, Assertion = 1, Warning = 2, Message = 3, Exception = 4 }

/// <summary>One line for whoever wants to know. Listeners are called on the thread that logs.</summary>
public static class Log
{
    public static event Action<LogLevel, string> OnLine = static (level, line) =>
        (level is LogLevel.Message ? Console.Out : Console.Error).WriteLine(line);

    public static void Message(string line) => OnLine(LogLevel.Message, line);
    public static void Warning(string line) => OnLine(LogLevel.Warning, line);
    public static void Error(string line) => OnLine(LogLevel.Error, line);
    public static void Exception(object? where, Exception error) => OnLine(LogLevel.Exception, $"[{where}] {error}");

    /// <summary>Keeps a failing callback from stopping the frame. Give it a static lambda: it runs every frame.</summary>
    public static void Guard<T>(T target, Action<T> call)
    {
        try { call(target); }
        catch (Exception error) { Exception(target, error); }
    }
}
