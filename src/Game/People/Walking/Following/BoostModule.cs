using Engine;

namespace Game;

/// <summary>A movement module that applies the speed zones in which the walker is, in the order of entering.</summary>
public sealed class BoostModule : PathFollowerModule, IContentComponent
{
    readonly List<BoostArea> boostAreas = [];

    public void SetBoost(BoostArea area)
    {
        if (!boostAreas.Contains(area)) boostAreas.Add(area);
    }

    public void RemoveBoost(BoostArea area) => boostAreas.Remove(area);

    public override float AdjustSpeed(float speed)
    {
        foreach (var area in boostAreas) speed = area.Apply(speed, Object.Position);
        return speed;
    }
}
