using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The component of the travelling shop in a place's scene. The day's content hands its doors to the player, and the
/// shop opens or closes when every <see cref="BookShopDoor"/> below its object has been used once.
/// </summary>
public sealed class BookShop : Component
{
    /// <summary>Seconds from the use of the last door until the shop counts as closed.</summary>
    public float delayBeforeEnd = 2;

    /// <summary>Seconds from handing over the doors of an open shop until they can be used.</summary>
    public float delayBeforeClosing = 4;

    public ScriptableEvent? OnBookshopOpened, OnBookshopClosed;

    /// <summary>
    /// The toggle that is on from the opening of the shop until its doors wait to be closed. The day, whose phases are
    /// content, goes on to its visitors when it is switched on.
    /// </summary>
    public ScriptableToggle? bookshopOpenToggle;

    /// <summary>The event with which content sends the camera back to the shop.</summary>
    public ScriptableEvent? requestMoveCameraToBookshopEvent;

    /// <summary>Where the camera returns to. Without it, the camera returns to where it started.</summary>
    public SceneObject? returnToBookshopCameraTarget;

    /// <summary>Whether the camera's return begins with <see cref="switchToAlternateShopCamEmoteName"/>.</summary>
    public bool isAlternateBookshop;

    public string switchToAlternateShopCamEmoteName = "";

    List<BookShopDoor> _doors = [];
    int usedDoors;

    /// <summary>Raised when the doors of a shop can be used, to open it and to close it.</summary>
    public static event Action? OnWaitingToBeOpened, OnWaitingToBeClosed;

    /// <summary>Raised when the last door of an open shop is used.</summary>
    public static event Action? OnClickedAllDoorsToClose;

    /// <summary>The shop of the loaded scene, or null if it has none.</summary>
    public static BookShop? Instance { get => field.Alive; private set; }

    public bool Open { get; set; }

    /// <summary>Hands the doors to the player: those of a closed shop at once, of an open one after a delay.</summary>
    public void EnableBookshopInteraction()
    {
        if (Open)
        {
            StartCoroutine(EnableDoorsForClosing());
            return;
        }

        EnableDoors();
        OnWaitingToBeOpened.InvokeSafely(this);
        ScriptableEvent.TryInvoke("event_WaitingToBeOpened");
    }

    /// <summary>Makes every door usable once, for the next change between open and closed.</summary>
    public void EnableDoors()
    {
        usedDoors = 0;
        _doors = Object.GetAll<BookShopDoor>(activeOnly: true);

        // The focus goes to the door that begins to wait last. That should be the left one.
        foreach (var door in Enumerable.Reverse(_doors)) door.Enable();
    }

    /// <summary>Uses every door that is waiting to be opened or closed.</summary>
    public void UseWaitingDoors()
    {
        foreach (var door in _doors) door.Use();
    }

    /// <summary>Counts a used door. The last one opens or closes the shop.</summary>
    public void DoorUsed()
    {
        usedDoors++;
        if (usedDoors < _doors.Count) return;

        if (Open) StartCoroutine(AnnounceClosed());
        else OnBookshopOpened?.Invoke();

        Open = !Open;
        if (Open) bookshopOpenToggle?.SetState(true);
    }

    /// <summary>Sends the camera that the player drags back to the shop.</summary>
    public void MoveCameraToBookshop()
    {
        if (isAlternateBookshop) EmoteManager.TriggerEmoteInstant(switchToAlternateShopCamEmoteName);

        if (DragableCamera.Instance is { } camera)
            camera.SetTargetPosition(returnToBookshopCameraTarget?.Position ?? camera.StartPoint);

        ScriptableEvent.TryInvoke("event_MoveCameraToBookshop");
    }

    protected override void OnCreated()
    {
        Instance = this;
        if (Open) bookshopOpenToggle?.SetState(true);
    }

    protected override void OnEnabled() => requestMoveCameraToBookshopEvent?.AddListener(MoveCameraToBookshop);
    protected override void OnDisabled() => requestMoveCameraToBookshopEvent?.RemoveListener(MoveCameraToBookshop);

    protected override void OnDestroyed()
    {
        if (Instance is null) Instance = null;      // hidden as destroyed, it would still keep its scene in memory
        bookshopOpenToggle?.SetState(false);
    }

    IEnumerator EnableDoorsForClosing()
    {
        yield return new Seconds(delayBeforeClosing);

        EnableDoors();
        OnWaitingToBeClosed.InvokeSafely(this);
        ScriptableEvent.TryInvoke("event_WaitingToBeClosed");
        bookshopOpenToggle?.SetState(false);
    }

    IEnumerator AnnounceClosed()
    {
        OnClickedAllDoorsToClose.InvokeSafely(this);
        ScriptableEvent.TryInvoke("event_OnClickedAllDoorsToClose");
        yield return new Seconds(delayBeforeEnd);

        OnBookshopClosed?.Invoke();
    }
}
