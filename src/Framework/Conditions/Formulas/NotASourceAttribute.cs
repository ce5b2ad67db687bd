namespace Framework;

/// <summary>
/// Marks an observable field of a condition or computed value that is deliberately not subscribed to, so
/// that its changes cause no re-evaluation.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotASourceAttribute : Attribute;
