namespace Framework;

/// <summary>An effect that clears a game event from the playthrough's history, as if it had never happened.</summary>
public sealed class ResetOccuredEffect : LastingEffect
{
    public required OccurrenceReference occurenceReference;

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => occurenceReference.ResetOccured();
}
