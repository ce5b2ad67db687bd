using Framework;

namespace Game;

/// <summary>An effect that puts a place on the player's map.</summary>
public sealed class UnlockLocation : LastingEffect, IDescribable
{
    public required LocationTemplate _locationTemplate;
    public LocalizedString? description;

    public string GetDescription(GameplayEffect gameplayEffect) => description?.GetProperty() ?? "";

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => _locationTemplate.Unlock();
}
