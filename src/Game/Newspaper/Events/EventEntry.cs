using Engine;
using Framework;

namespace Game;

/// <summary>A scheduled event in a list: its icon and its name, with a tooltip if the event has one.</summary>
public sealed class EventEntry : Image
{
    public EventEntry(ScheduledEvent scheduledEvent) : base(scheduledEvent.template, scheduledEvent.name)
    {
        Width = EventSlotElement.WIDTH_PER_EVENT_ENTRY;
        Add(new Row
        {
            Anchor = Anchors.Fill, Size = new(-EventSlotElement.TextMargin, 0), Pivot = new(0, 0.5f),
            Align = Anchors.StretchLeft, Spacing = 6,
            Children =
            [
                new Image(scheduledEvent.icon)
                {
                    Width = 36, IsHitTarget = false,
                    Components = [ObjectAdjuster.ForMobileUI(new SetEnabled(false))],       // the name needs its room
                },
                new NameText(scheduledEvent.body)
                {
                    Align = Anchors.Left, FontSize = 20, MinFontSize = 15, LineSpacing = -4, Grow = 1,
                    Hyphenator = LocalizationManager.HyphenateTitle,
                },
            ],
        });
        Add(ObjectAdjuster.ForMobileUI(new SetRectWidth(EventSlotElement.LargeUIWidth)));
        if (!scheduledEvent.tooltip.IsKeyNullOrEmpty) Add(Tooltip = new(scheduledEvent));
    }

    /// <summary>The trigger of the event's tooltip, or null if it has none.</summary>
    public Tooltip? Tooltip { get; }
}
