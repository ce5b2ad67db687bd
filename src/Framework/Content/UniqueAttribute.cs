namespace Framework;

/// <summary>
/// Marks the value by which content or saves know something, such as an id. Two with the same value are a mistake; an
/// empty text names nothing.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class UniqueAttribute : Attribute;
