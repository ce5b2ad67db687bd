using Engine;

namespace Game;

/// <summary>All that visitors need in a place: their paths, the floor under their feet and their spawner.</summary>
public sealed class VisitorGrounds : SceneObject
{
    /// <param name="place">The name of the place's model recipe.</param>
    public VisitorGrounds(string place) : base($"visitors of {place}") => Add(Spawner);

    public PathManager Paths { get; } = new();
    public VisitorSpawner Spawner { get; } = new();
}
