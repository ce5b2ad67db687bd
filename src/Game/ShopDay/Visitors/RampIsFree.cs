namespace Game;

/// <summary>
/// Includes a step in a look while no visitor who cannot climb steps is about. Two of them could not pass each other on
/// the ramp.
/// </summary>
public sealed class RampIsFree : IInclusionCondition
{
    public bool ShouldAddToStack(CharacterVisStack stack)
    {
        var visitors = Location.Current?.VisitorSpawnerInstance?.Object.GetAll<Visitor>() ?? [];
        return visitors.TrueForAll(static visitor => visitor.canUseSteps);
    }
}
