using Framework;

namespace Game;

/// <summary>An effect that hands the shop's doors to the player, to open or to close them.</summary>
public sealed class EnableBookshopInteraction : Effect
{
    protected override void ApplyEffect(GameplayEffect gameplayEffect) =>
        BookShop.Instance?.EnableBookshopInteraction();
}

/// <summary>An effect that sends the camera back to the shop, wherever the player has dragged it.</summary>
public sealed class MoveCameraToBookshop : Effect
{
    protected override void ApplyEffect(GameplayEffect gameplayEffect) => BookShop.Instance?.MoveCameraToBookshop();
}

/// <summary>An effect that starts the running day's clock and lets its visitors come.</summary>
public sealed class StartVisitorPhase : Effect
{
    protected override void ApplyEffect(GameplayEffect gameplayEffect) => Location.Current?.StartVisitorPhase();
}
