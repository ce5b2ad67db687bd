using System.Numerics;
using Engine;

namespace Game;

/// <summary>The UI of the map screen: today's date, the player's money and a button for each place.</summary>
public sealed class MapUIManager : LocalUIManager
{
    readonly PlaceButton[] places =
    [
        new("University", "university", new(-4.9f, 0, 1.55f)),
        new("MarketSquare", "market", new(-1.9f, 0, -0.45f)),
        new("Park", "park", new(-4.9f, 0, -2.3f)),
        new("OldTheatre", "theatre", new(3.75f, 0, 1.75f)),
        new("Harbour", "harbour", new(3.1f, 0, -1.6f)) { Navigatable = { Priority = -1 } },     // focused first
    ];

    readonly Ribbon date = new(Text.None, leftPadding: 96) { Anchor = Anchors.TopLeft, Offset = new(-24, -50) };
    readonly NumberText money = new();
    readonly PlaceDetails details = new();

    public MapUIManager() : base("Map")
    {
        foreach (var place in places) Add(place);
        Add(details);
        Add(date);
        Add(new Row
        {
            Anchor = Anchors.TopRight, Offset = new(-72, -46), Spacing = 16, Align = Anchors.Right,
            Children =
            [
                new HudPlate(new Image("icons/money") { Size = new(42, 42) }, money),
                new EscapeButton(),
            ],
        });
    }

    protected override void OnShown()
    {
        Frame.OnCamerasMoved += UpdatePlaces;
        Inventory.Instance.money.OnValueChanged += ShowMoney;

        date.Title.Text = Text.Date(Date.Today);
        ShowMoney(Inventory.Instance.money);
    }

    protected override void OnHidden()
    {
        Frame.OnCamerasMoved -= UpdatePlaces;
        Inventory.Instance.money.OnValueChanged -= ShowMoney;
        details.Hide();
    }

    void ShowMoney(int amount) => money.Text = Text.Number(amount);

    /// <summary>
    /// Shows the focused place's details and moves each place's button over its position in the world.
    /// </summary>
    void UpdatePlaces()
    {
        details.Show(Array.Find(places, static place => place.Navigatable.Selected));
        if (MainCamera.camera is not { } camera) return;

        foreach (var place in places)
            place.Offset = Canvas!.ScreenToCanvas(camera.ToViewport(place.WorldPosition).AsVector2() * Screen.Size);
    }
}
