namespace Game;

/// <summary>Marks a field of a condition or dynamic value whose changes are deliberately not reported.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotASourceAttribute : Attribute;
