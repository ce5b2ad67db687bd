using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The scheduled events of one of the coming days. There is room for one; of several, each is shown in turn.
/// </summary>
public sealed class EventSlotElement : Column
{
    public const float WIDTH_PER_EVENT_ENTRY = 165, LargeUIWidth = 224;

    /// <summary>The free space between the texts of two days.</summary>
    public const float TextMargin = 20;

    const float EntryHeight = 64, LargeUIEntryHeight = 80;
    const float MoveSeconds = 0.75f, MinSecondsBetweenMoves = 0.3f;
    const float BounceStrength = 0.02f;

    readonly int dateOffset;
    readonly NameText dateText = new() { FontSize = 21 };
    readonly SmallText noEntryText = new(Text.Key("Newspaper_No_Event"))
    {
        Anchor = Anchors.Fill, Size = new(-TextMargin, 0), Pivot = new(0, 0.5f), Align = Anchors.Left,
        FontSize = 21, LineSpacing = -4,
    };

    readonly Row elementRoot = new("Entries") { Anchor = Anchors.StretchLeft, Align = Anchors.StretchLeft };
    readonly List<EventEntry> _instantiatedEventEntries = [];
    readonly Conditional autoAdvanceCondition;
    Tween? _tween;

    /// <param name="dateOffset">The number of days after today.</param>
    public EventSlotElement(int dateOffset) : base("EventSlot")
    {
        this.dateOffset = dateOffset;
        autoAdvanceCondition = new() { condition = new EventSlotMoreThanOneEntry(this) };
        Width = WIDTH_PER_EVENT_ENTRY;
        Align = Anchors.StretchTop;
        Add(dateText);
        Add(new UIObject
        {
            Height = EntryHeight, ClipsChildren = true, Children = [noEntryText, elementRoot],
            Components = [ObjectAdjuster.ForMobileUI(new SetRectHeight(LargeUIEntryHeight))],
        });
        Add(ObjectAdjuster.ForMobileUI(new SetRectWidth(LargeUIWidth)));
        Add(new AutoAdvance(this));
    }

    /// <summary>Raised when the day's events have been listed anew.</summary>
    public event Action? onEntryCountChanged;

    /// <summary>The seconds before the first event gives way to the next, in addition to the usual time.</summary>
    public float autoAdvanceStartDelay { get; init; }

    /// <summary>How long each event is shown, in seconds.</summary>
    public float autoAdvanceHoldDuration { get; init; } = 5;

    public bool HasMoreThanOneEntry => _instantiatedEventEntries.Count > 1;
    public bool hasNoEntry => _instantiatedEventEntries.Count == 0;

    /// <summary>Lists the events of the day anew.</summary>
    public void UpdateVisuals()
    {
        Tween.FinishAll(elementRoot);
        foreach (var entry in _instantiatedEventEntries) entry.Destroy();
        _instantiatedEventEntries.Clear();

        var date = new Date(Date.Today.TotalDays + dateOffset);
        dateText.Text = Text.Key(dateOffset switch
        {
            0 => "Today",
            1 => "Tomorrow",
            _ => date.WeekdayAsEnum.ToString(),
        });

        foreach (var scheduledEvent in ScheduledEvent.GetAll(date))
            _instantiatedEventEntries.Add(scheduledEvent.CreateVisualization(elementRoot));

        noEntryText.Active = hasNoEntry;
        noEntryText.Variant = date.TotalDays;       // so that neighbours have different wordings
        onEntryCountChanged.InvokeSafely(this);
    }

    /// <summary>Moves on to the day's next event. Does nothing so soon after the last time.</summary>
    public void MoveToNextEntry()
    {
        bool isMoving = _tween is { IsDone: false };
        if (!HasMoreThanOneEntry || (isMoving && _tween!.Elapsed <= MinSecondsBetweenMoves)) return;

        if (isMoving) _tween!.Finish();
        _tween = Tween.Run(
            elementRoot, MoveSeconds, progress => elementRoot.Offset = new(-Width * progress, 0),
            done: ShowNextEntry);
    }

    void ShowNextEntry()
    {
        elementRoot.Children[0].SiblingIndex = elementRoot.Children.Count;
        elementRoot.Offset = default;
        elementRoot.LayOut();
        elementRoot.Children[0].Bounce(BounceStrength);
    }

    /// <summary>Shows the day's events in turn for as long as the slot can be seen.</summary>
    sealed class AutoAdvance(EventSlotElement slot) : Component
    {
        protected override void OnEnabled()
        {
            slot.autoAdvanceCondition.Setup();
            StartCoroutine(Advance());
        }

        protected override void OnDisabled() => slot.autoAdvanceCondition.Dispose();

        IEnumerator Advance()
        {
            yield return new RealSeconds(slot.autoAdvanceStartDelay);
            while (true)
            {
                yield return new RealSeconds(slot.autoAdvanceHoldDuration + MoveSeconds);
                if (slot.autoAdvanceCondition.Evaluate()) slot.MoveToNextEntry();
            }
        }
    }
}

/// <summary>A condition that holds while a day in the newspaper has more than one event.</summary>
public sealed class EventSlotMoreThanOneEntry(EventSlotElement eventSlot) : Condition
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            changed => eventSlot.onEntryCountChanged += changed,
            changed => eventSlot.onEntryCountChanged -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) => eventSlot.HasMoreThanOneEntry;
}
