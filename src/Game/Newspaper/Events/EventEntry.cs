using Engine;

namespace Game;

/// <summary>A scheduled event in a list: its icon and its name, with a tooltip if the event has one.</summary>
public sealed class EventEntry : Image
{
    public EventEntry(ScheduledEvent scheduledEvent) : base(scheduledEvent.template, scheduledEvent.name)
    {
        Add(new Row
        {
            Anchor = Anchors.Fill, Align = Anchors.Left, Spacing = 8,
            Children =
            [
                new Image(scheduledEvent.icon) { Size = new(40, 40), IsHitTarget = false },
                new NameText(scheduledEvent.body) { FontSize = 21, Grow = 1 },
            ],
        });
        if (!scheduledEvent.tooltip.IsKeyNullOrEmpty) Add(Tooltip = new(scheduledEvent));
    }

    /// <summary>The trigger of the event's tooltip, or null if it has none.</summary>
    public Tooltip? Tooltip { get; }
}
