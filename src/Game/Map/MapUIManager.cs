using Engine;

namespace Game;

/// <summary>
/// The UI of the map screen: today's date, the player's money, a button for each place, and the details of the place
/// that the player looked at last.
/// </summary>
public sealed class MapUIManager : LocalUIManager
{
    readonly LocalBubblePool buttons =
        new(LocalDialogBubbleType.LocationButton, static () => new LocalLocationBubbleDisplay());

    readonly Ribbon date = new(Text.None, leftPadding: 96) { Anchor = Anchors.TopLeft, Offset = new(-24, -50) };
    readonly PlaceDetails details = new();

    public MapUIManager() : base("Map")
    {
        var menu = new EscapeButton();
        menu.Navigatable.moveBehavior = MoveBehavior;

        Add(buttons);
        Add(details);
        Add(date);
        Add(new Row
        {
            Anchor = Anchors.TopRight, Offset = new(-72, -46), Spacing = 16, Align = Anchors.Right,
            Children = [new MoneyPlate(), menu],
        });
    }

    /// <summary>Raised when the details panel turns to another place.</summary>
    public static event Action<LocationTemplate>? OnPlaceShown;

    /// <summary>How directions move the focus on the map: never around its edge, against the pressed way.</summary>
    public static NavigationBehavior MoveBehavior { get; } = new GetNextDirection { wrapAround = false };

    /// <summary>The place whose details are shown, or null if there is none yet.</summary>
    public LocationTemplate? ShownPlace => details.Place;

    /// <summary>Turns the details panel to a place, and makes its button the one that the focus starts on.</summary>
    public void ShowDetails(LocationTemplate place)
    {
        if (place == ShownPlace) return;

        details.Show(place);
        foreach (var button in buttons.GetAll<LocationButton>(activeOnly: true))
            button.Navigatable.Priority = button.Template == place ? -1 : 0;

        OnPlaceShown?.Invoke(place);
    }

    protected override void OnShown() => date.Title.Text = Text.Date(Date.Today);
    protected override void OnHidden() => details.Hide();
}
