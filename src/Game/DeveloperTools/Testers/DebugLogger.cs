using Engine;

namespace Game;

/// <summary>Writes to the log on behalf of whatever calls its methods, such as the button of a trial scene.</summary>
public sealed class DebugLogger : Component, IContentComponent
{
    public static void Print(string text) => Log.Message(text);

    /// <summary>Logs the name of the component's object.</summary>
    public void PrintObject() => Log.Message(Object.Name);

    /// <summary>Logs a value that is reached from the component's object, such as "Parent.Name".</summary>
    public void PrintValue(string path)
    {
        bool exists = ReflectionUtility.TryResolveInstruction(path, Object, out object? value);
        Log.Message($"{path}: {(exists ? value : "nothing")}");
    }
}
