using Engine;
using Framework;

namespace Game;

/// <summary>An asset for an event that takes place on certain dates, such as Herring Night.</summary>
public sealed class ScheduledEvent : Asset, ITooltip, IContentAtom, ISetupableAtom
{
    /// <summary>The picture of the card that announces the event in the newspaper, or null for the usual one.</summary>
    public Picture? template;

    [RequiredInContent] public Picture? icon;
    [RequiredInContent] public LocalizedString body = new();

    /// <summary>The explanation in the event's tooltip. Without a key, the event has none.</summary>
    public LocalizedString tooltip = new();

    /// <summary>Holds on the dates on which the event takes place.</summary>
    [RequiredInContent] public Conditional conditional = new();

    /// <summary>The places at which the event is celebrated. Without any, it is everywhere.</summary>
    public LocationTemplate[] places = [];

    /// <summary>The event's rank among those of the same day. The highest comes first.</summary>
    public int priority = 1;

    public bool IsAvailable => true;

    /// <summary>Returns the events of a date, the most important first.</summary>
    public static IEnumerable<ScheduledEvent> GetAll(Date date) => CMSManager.GetAtomsOfType<ScheduledEvent>()
        .Where(scheduledEvent => scheduledEvent.OccursOnDate(date))
        .OrderByDescending(static scheduledEvent => scheduledEvent.priority);

    /// <summary>Returns the most important event that a place has today, or null if it has none.</summary>
    public static ScheduledEvent? GetToday(LocationTemplate place) => GetAll(Date.Today).FirstOrDefault(
        scheduledEvent => scheduledEvent.places.Length == 0 || scheduledEvent.places.Contains(place));

    public bool OccursOnDate(Date date) => conditional.EvaluateWithParameters(date);

    /// <summary>Adds the event's entry to a list.</summary>
    public EventEntry CreateVisualization(UIObject parent) => parent.Add(new EventEntry(this));

    public TooltipData GetTooltipData() => new("", tooltip.GetPropertyClean());
    public Picture? GetSprite() => icon;

    public void Setup()
    {
        Date.Today.AddListener(UpdateCondition);
        conditional.Setup(OnValueChanged);
    }

    void UpdateCondition() => OnValueChanged(OccursOnDate(Date.Today));

    /// <summary>Keeps the record of the current day up to date.</summary>
    void OnValueChanged(bool takesPlaceToday)
    {
        if (!StatisticsData.HasInstance) return;

        if (takesPlaceToday) DayData.Today.TryAddEvent(this);
        else DayData.Today.RemoveEvent(this);
    }
}
