namespace Game;

/// <summary>Says where the entries that a function makes stand in the debug menu.</summary>
/// <param name="path">The name of the tab.</param>
/// <param name="order">The place within the tab, smallest first.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class DebugUIAttribute(string path, int order) : Attribute
{
    public string Path { get; } = path;
    public int Order { get; } = order;

    /// <summary>Moves the whole tab forward if it is negative.</summary>
    public int TabOrder { get; init; }
}
