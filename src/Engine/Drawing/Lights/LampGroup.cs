namespace Engine;

/// <summary>Attaches lamps (point lights with optional halos) to an object, positioned in its local space.</summary>
public sealed class LampGroup(IEnumerable<Lamp> lamps) : Component
{
    internal static readonly List<LampGroup> All = [];

    internal Lamp[] Items { get; } = [.. lamps];

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);
}
