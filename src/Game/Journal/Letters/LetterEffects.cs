using Framework;

namespace Game;

/// <summary>An effect that delivers the most important letter that is due, if there is one.</summary>
public sealed class ReceiveLetterIfAvailable : LastingEffect
{
    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        if (Letter.TryGetHighestPriorityAvailableLetter(out var letter)) letter.Receive();
    }
}
