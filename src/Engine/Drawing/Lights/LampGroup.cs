namespace Engine;

/// <summary>The lamps of an object, as seen from there. They light what is near them, and have halos by night.</summary>
public sealed class LampGroup(IEnumerable<Lamp> lamps) : Component
{
    internal static readonly List<LampGroup> All = [];

    internal Lamp[] Items { get; } = [.. lamps];

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);
}
