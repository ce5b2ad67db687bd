using Engine;

namespace Game;

/// <summary>
/// Ties an object to one side of the wagon: it is active, and its slot unlocked, only while the furnishing screen shows
/// that side.
/// </summary>
public sealed class IndoorOutdoorMaskListener : Component, IContentComponent
{
    /// <summary>The side that the object belongs to.</summary>
    public bool isIndoor;

    /// <summary>Whether the object is active only on its side.</summary>
    public bool setOwnStateToThatOfObservedState = true;

    /// <summary>Called when the screen shows the inside, or the outside.</summary>
    public Action? onIndoor, onOutdoor;

    /// <summary>The slot mask to lock while the other side is shown, if any.</summary>
    public SlotLayerMask? _slotLayerMask;

    public static void SetIndoor() => IndoorOutdoorMask.Set(true);
    public static void SetOutdoor() => IndoorOutdoorMask.Set(false);

    public void UpdateMask(bool indoor)
    {
        (indoor ? onIndoor : onOutdoor)?.Invoke();
        if (setOwnStateToThatOfObservedState) Object.Active = indoor == isIndoor;
        _slotLayerMask?.SetLock(indoor != isIndoor);
    }

    protected override void OnCreated()
    {
        IndoorOutdoorMask.indoorOutdoorMaskChanged += UpdateMask;
        UpdateMask(IndoorOutdoorMask.isIndoor);
    }

    protected override void OnDestroyed() => IndoorOutdoorMask.indoorOutdoorMaskChanged -= UpdateMask;
}
