namespace Game;

/// <summary>The part of the newspaper that lists the events of the coming days.</summary>
public sealed class EventDisplay(EventSlotElement[] eventSlots) : NewspaperMember
{
    public override void UpdateDisplay()
    {
        foreach (var slot in eventSlots) slot.UpdateVisuals();
    }
}
