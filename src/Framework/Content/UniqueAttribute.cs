namespace Framework;

/// <summary>
/// Marks the text by which content or saves know something that is no asset. Two with the same text are a mistake; an
/// empty one names nothing.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class UniqueAttribute : Attribute;
