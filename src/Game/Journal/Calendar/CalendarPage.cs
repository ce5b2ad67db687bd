/*
 * Builds the journal's calendar and connects its parts through one CalendarManager. The
 * constructor places a grid of day buttons on the left and the details and sales on the right,
 * then adds the manager to the page. When a button is chosen or focused, the manager's inspected
 * day changes, and the manager passes it to the calendar members it has collected, which fill,
 * show or hide themselves. ApplyContent refreshes what depends on today rather than on the
 * inspected day.
 */
using Engine;
using Framework;

namespace Game;

/// <summary>An asset that is the page of the calendar.</summary>
public sealed class CalendarPageTemplate : JournalPageTemplate
{
    public override JournalPage CreatePage() => new CalendarPage(this);
}

/// <summary>
/// The journal's calendar: the days of the current season on the left, and on the right what there is to tell about the
/// inspected one.
/// </summary>
public sealed class CalendarPage : JournalPage
{
    const float CellDistance = 101.5f, WeekDistance = 172, FirstWeek = 289;
    /// <summary>
    /// In whole fades a second: a full fade takes 1/6 second, and one between 0 and today's 0.5
    /// takes 1/12.
    /// </summary>
    const float OutlineSpeed = 6;

    readonly Image seasonIcon = new() { Size = new(66, 66), IsHitTarget = false };
    readonly Title season = new(size: 50);
    /// <summary>
    /// The index equals the button's Day, counted from 0; both the default focus and the moves left
    /// and right rely on that.
    /// </summary>
    readonly DayDisplayCalendarMember[] days = new DayDisplayCalendarMember[Date.DAYS_PER_SEASON];
    readonly CalendarManager calendar = new();
    readonly TooltipCalendarMember tooltips;

    public CalendarPage(CalendarPageTemplate template) : base(template)
    {
        var details = CreateDetails();
        // Must exist before the days are created, because their gpSubmit is bound to this very
        // instance.
        tooltips = new(details);
        PlaceLeft(new Row { Height = 72, Spacing = 16, Align = Anchors.Left, Children = [seasonIcon, season] }, 0, 158);
        for (int weekday = 0; weekday < Date.WEEKDAYS; weekday++)
            PlaceLeft(CreateWeekday((Date.WeekdayEnum)weekday), weekday * CellDistance, 244);
        for (int day = 0; day < days.Length; day++)
        {
            // The third weekday of the second week, for example, lies at 2 * 101.5 = 203 across
            // and 289 + 172 = 461 down.
            var (week, weekday) = Math.DivRem(day, Date.WEEKDAYS);
            days[day] = new(day) { fadeSpeed = OutlineSpeed, gpSubmit = tooltips.ShowNext };
            PlaceLeft(days[day], weekday * CellDistance, FirstWeek + week * WeekDistance);
        }

        PlaceRight(CreateHeading(), 0, PageHeading.Top);
        PlaceRight(new Column
        {
            Size = new(ColumnWidth + PaperList.ScrollbarSpace, 716), Spacing = 16, Align = Anchors.TopLeft,
            Children = [details, CreateSales()],
        }, 0, 256);
        Add(tooltips);
        // Belongs on the page itself: the manager collects the members below its own object, and
        // the days' navigation looks for it among their parents.
        Add(calendar);
    }

    public override JournalPageType PageType => JournalPageType.Calendar;

    public override void ApplyContent()
    {
        seasonIcon.Picture = $"icons/season-{Date.Today.SeasonAsEnum}".ToLowerInvariant();
        season.Text = Text.Key(Date.Today.SeasonAsEnum.ToString());
        // The days' own reaction to a newly inspected day only fades their outlines, so icons and
        // past marks change only here.
        foreach (var day in days) day.Refresh();
        if (!IsActiveInWorld) calendar.SetInspectedDay(-1);         // otherwise it has done so by itself
    }

    public override NavigatableElement? GetDefaultElement() => days[Date.Today.day].Navigatable;

    /// <summary>Returns the day before or after the focused one, also across the end of a week.</summary>
    public override NavigatableElement? GetNextElement(MoveDirection direction)
    {
        // Other directions give 0 and thus null. There is no wrapping: left from day 0 asks for
        // index -1, which also yields null.
        int offset = direction switch { MoveDirection.Left => -1, MoveDirection.Right => 1, _ => 0 };
        return offset != 0 && NavigatableBase.currentElement?.Object is DayDisplayCalendarMember focused
            ? days.ElementAtOrDefault(focused.Day + offset)?.Navigatable
            : null;
    }

    /// <summary>
    /// The colour relies on the enum's order, in which Saturday and whatever follows it get the
    /// warning colour.
    /// </summary>
    static SmallText CreateWeekday(Date.WeekdayEnum weekday) => new(Text.Key($"{weekday}_Short"))
    {
        Size = new(94, 36), Align = Anchors.Centre, Weight = FontWeight.Bold, WordWrap = false,
        Colour = weekday < Date.WeekdayEnum.Saturday ? UIColours.SoftInk : UIColours.Warning,
    };

    static UIObject CreateHeading() => new()
    {
        Size = new(ColumnWidth, PageHeading.Bottom - PageHeading.Top),
        Children =
        [
            new InspectedDayCalendarMember { Anchor = Anchors.StretchLeft, Align = Anchors.Left },
            new CalendarWeatherMember { Anchor = Anchors.StretchRight, Align = Anchors.Right },
            PageHeading.CreateRule(),
        ],
    };

    static PaperList CreateDetails()
    {
        var nothingPlanned = new BodyText(Text.Key("Calendar_Nothing_Planned")) { LargeFontSize = 34 };
        var list = new PaperList(
            new LocationCalendarMember(),
            nothingPlanned,
            new EventCalendarMember(),
            CreateSection("Calendar_Talked_To", new CharactersMetCalendarMember()),
            CreateSection("Calendar_Gained", new ItemsGainedCalendarMember()),
            CreateSection("Calendar_Coming_Up", new ComingEventsCalendarMember()))
        {
            Width = ColumnWidth + PaperList.ScrollbarSpace, Grow = 1,
        };
        list.Rows.Spacing = 22;
        list.Add(new ScrollViewCalendarMember(list.View));
        list.Add(new StickScrolling(list));
        var prompt = new ButtonPrompt(InputActionIds.ViewY) { Anchor = Anchors.Bottom, Offset = new(0, -20) };
        prompt.ShowDirection(InputActionIds.ViewY, isNegative: true);
        list.View.VerticalBar!.Add(prompt);
        // The condition is tested only for days to come, so today and past days run onFalse and
        // hide the text.
        list.Add(new ConditionalCalendarMember
        {
            conditional = new NothingIsPlanned(CMSManager.GetAtomsOfType<ScheduledEvent>()),
            onTrue = () => nothingPlanned.Active = true,
            onFalse = () => nothingPlanned.Active = false,
        });
        return list;
    }

    /// <summary>
    /// The content must be a direct child, since it switches its Parent on and off to hide the
    /// heading along with itself.
    /// </summary>
    static Column CreateSection(string headingKey, UIObject content) => new()
    {
        Align = Anchors.StretchTop, Spacing = 8,
        Children =
        [
            new NameText(Text.Key(headingKey)) { FontSize = 26, Colour = UIColours.SoftInk },
            content,
        ],
    };

    /// <summary>Creates the note with the books sold, which is absent on days to come.</summary>
    static Panel CreateSales()
    {
        var note = new Panel
        {
            Kind = PanelKind.Inset, Size = new(ColumnWidth, 160),
            Children =
            [
                new Column
                {
                    Anchor = Anchors.Fill, Align = Anchors.StretchTop, Padding = new(24, 14), Spacing = 6,
                    Children =
                    [
                        new BooksSoldTotalCalendarMember(),
                        new Row
                        {
                            Align = Anchors.Centre, Spacing = 40,
                            Children = [.. GenreUtility.All.Select(static genre => new BooksSoldCalendarMember(genre))],
                        },
                    ],
                },
            ],
        };
        // Sits on the note that it hides. The manager calls members from a stored array, so it is
        // still reached there and can show the note again. Hiding also conceals the old numbers
        // that the sales members keep on days to come.
        note.Add(new ConditionalCalendarMember
        {
            conditional = new(),
            onTrue = () => note.Active = false,
            onFalse = () => note.Active = true,
        });
        return note;
    }

    /// <summary>A condition that holds on days on which none of the events takes place.</summary>
    sealed class NothingIsPlanned(IEnumerable<ScheduledEvent> events) : DayCondition
    {
        /// <summary>
        /// Also holds when there are no events at all.
        /// </summary>
        protected override bool EvaluateNonNegated(Date date) => !events.Any(one => one.OccursOnDate(date));
    }
}
