using Engine;

namespace Game;

/// <summary>The component of the travelling shop in a location's scene, which the player opens and closes.</summary>
public sealed class BookShop : Component
{
    /// <summary>The shop of the loaded scene, or null if it has none.</summary>
    public static BookShop? Instance { get; private set; }

    /// <summary>The sales curve that the sale tests of the scene evaluate.</summary>
    public SalesCurve salesCurve { get; init; } = null!;

    public bool Open { get; set; }

    /// <summary>Sends the camera that the player drags back to the shop.</summary>
    public void MoveCameraToBookshop() => throw new NotImplementedException();

    protected override void OnCreated() => Instance = this;
}
