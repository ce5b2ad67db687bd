namespace Framework;

/// <summary>
/// Marks the value by which content, saves or players know something, such as an id or the title of a book. Two with the
/// same value are a mistake; an empty text names nothing.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class UniqueAttribute : Attribute;
