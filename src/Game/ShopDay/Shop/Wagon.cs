using Engine;

namespace Game;

/// <summary>The wagon in a location's scene, as the <see cref="BookShop"/> that its doors open and close.</summary>
public sealed class Wagon : FurnishedWagon
{
    /// <param name="pitch">Where the wagon stands in its place.</param>
    public Wagon(Marker pitch) : base(pitch)
    {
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
