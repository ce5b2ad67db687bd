using Engine;
using Framework;

namespace Game;

/// <summary>The wagon in a place's scene, as the <see cref="BookShop"/> that its doors open and close.</summary>
public sealed class Wagon : FurnishedWagon
{
    /// <summary>
    /// The room before the open shop, in metres: its shelves and things, and the visitors on the way to them.
    /// </summary>
    public static readonly Bounds OpenFront = new(new(-4.9f, 0, 1.3f), new(4.9f, 3.6f, 2.6f));

    /// <param name="pitch">Where the wagon stands in its place.</param>
    /// <param name="promptLayer">The UI element, as large as the screen, to which the doors' buttons are added.</param>
    /// <param name="isViewFree">Whether the player may send the camera back to the shop now.</param>
    public Wagon(Marker pitch, UIObject promptLayer, Conditional isViewFree) : base(pitch)
    {
        var cameraRequest = GetEvent("RequestMoveCameraToBookshop");
        Add(new BookShop
        {
            OnBookshopOpened = GetEvent("BookshopOpened"),
            OnBookshopClosed = GetEvent("BookshopClosed"),
            requestMoveCameraToBookshopEvent = cameraRequest,
            bookshopOpenToggle = CMSManager.Get<ScriptableToggle>("toggle_BookshopOpen"),
        });

        foreach (var handle in GetAll<DoorHandle>()) handle.AddPrompt(promptLayer);
        AddBatchers();
        Add(new BookshopJoystickController(isViewFree, cameraRequest));
    }

    /// <summary>
    /// Builds the models. Unless the shop is open already, it hides the things until it opens. What cannot move, such as
    /// a bookcase or the paint, is there from the beginning.
    /// </summary>
    public Task BuildForDay(Mood mood, bool isOpen)
    {
        var building = Build(mood, Slots.Instance.equipedItems.Values);
        SlotDisplay[] things =
        [
            .. from display in GetAll<SlotDisplay>()
               where SlotKind.Of(display.slotReference.andAttributes) is { activationEffect: not null }
               select display,
        ];
        foreach (var thing in things) thing.Object.Active = isOpen;
        if (isOpen) StandOpen();
        Get<BookShop>()!.Open = isOpen;
        foreach (var objects in GetAll<WagonObjects>()) objects.AddInteractions();

        Add(new DelayedSlotDisplay
        {
            activationEvent = GetEvent("BookshopOpened"),
            deactivationEvent = GetEvent("BookshopClosed"),
            itemsEnabled = CMSManager.Get<ScriptableToggle>("toggle_ItemsEnabled"),
            _slotDisplays = things,
        });
        return building;
    }

    static ScriptableEvent GetEvent(string name) => CMSManager.Get<ScriptableEvent>($"event_{name}");
}
