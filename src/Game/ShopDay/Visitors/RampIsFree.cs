namespace Game;

/// <summary>
/// Includes a step in the look of a visitor who finds a ramp at the shop, and nobody about who needs it too. Two of
/// them could not pass each other there.
/// </summary>
public sealed class RampIsFree : IInclusionCondition
{
    public bool ShouldAddToStack(CharacterVisStack stack) =>
        !stack.standsInScene
        && Location.Current is { PathHandler.HasRamp: true, VisitorSpawnerInstance: { } spawner }
        && spawner.Object.GetAll<Visitor>().TrueForAll(static visitor => visitor.canUseSteps);
}
