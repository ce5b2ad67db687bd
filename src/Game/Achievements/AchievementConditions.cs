using Framework;

namespace Game;

/// <summary>A condition that holds when the platform has achievements.</summary>
public sealed class PlatformSupportsAchievements : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => AchievementManager.Implemented;
}
