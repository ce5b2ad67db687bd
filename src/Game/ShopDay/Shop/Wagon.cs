using Engine;

namespace Game;

/// <summary>
/// The shop's wagon in a location's scene, with its two doors and the <see cref="BookShop"/>. What stands in or around
/// the wagon is added as a child, in wagon space: the space of the wagon's recipe, with z and turns negated.
/// </summary>
public sealed class Wagon : SceneObject
{
    /// <param name="pitch">Where the wagon stands in its place.</param>
    public Wagon(Marker pitch) : base("Wagon")
    {
        LocalPosition = pitch.Position;
        LocalRotation = pitch.Rotation;

        Add(new RecipeModel("wagon-body"));
        Add(new GatefoldDoor("left"));
        Add(new GatefoldDoor("right"));

        var cameraRequest = GetEvent("RequestMoveCameraToBookshop");
        Add(new BookShop
        {
            salesCurve = SalesCurve.instance,
            OnWaitingToBeOpened = GetEvent("WaitingToBeOpened"),
            OnBookshopOpened = GetEvent("BookshopOpened"),
            OnWaitingToBeClosed = GetEvent("WaitingToBeClosed"),
            OnClickedAllDoorsToClose = GetEvent("AllDoorsClosing").Invoke,
            OnBookshopClosed = GetEvent("BookshopClosed"),
            OnVisitorEntered = GetEvent("VisitorEntered"),
            OnVisitorLeft = GetEvent("VisitorLeft"),
            bookshopOpenToggle = CMSManager.Get<ScriptableToggle>("toggle_BookshopOpen"),
            moveCameraToBookshopEvent = GetEvent("MoveCameraToBookshop"),
            requestMoveCameraToBookshopEvent = cameraRequest,
        });

        Add(new BookshopJoystickController(LocationUIManager.CreateIsHudShown(), cameraRequest));
    }

    static ScriptableEvent GetEvent(string name) => CMSManager.Get<ScriptableEvent>($"event_{name}");
}
