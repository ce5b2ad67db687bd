using Engine;

namespace Game;

/// <summary>Moves its object along a walking path.</summary>
public sealed class PathFollower : Component
{
    /// <summary>The speed after all modules, in metres a second.</summary>
    public float CurrentSpeed => throw new NotImplementedException();

    /// <summary>The speed after all modules, as a fraction of the base speed.</summary>
    public float CurrentSpeedPercent => throw new NotImplementedException();

    public void SetSpeed(float speed) => throw new NotImplementedException();
    public void AddModule(PathFollowerModule module) => throw new NotImplementedException();
    public void RemoveModule(PathFollowerModule module) => throw new NotImplementedException();
}
