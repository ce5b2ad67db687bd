namespace Framework;

/// <summary>An effect that clears a happening from the run's history, as if it had never happened.</summary>
public sealed class ResetOccuredEffect : LastingEffect
{
    public required OccurrenceReference occurenceReference;

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => occurenceReference.ResetOccured();
}
