using Engine;
using Framework;

namespace Game;

/// <summary>
/// A day of the season in the calendar: its number, its main event or else the place visited, and whether it is over.
/// Choosing it inspects the day: a pointer does so with a click, a gamepad already with the focus.
/// </summary>
public sealed class DayDisplayCalendarMember : PaperButton, ICalendarMember
{
    const float TodayAlpha = 0.5f;              // of the outline, while another day is inspected
    const float PastAlpha = 0.5f;

    /// <summary>The picture of a day whose events have none.</summary>
    static readonly Picture eventIconFallback = "icons/calendar";

    readonly Image outline = new("kit/panel-card")
    {
        Anchor = Anchors.Fill, Size = new(4, 4), Alpha = 0, IsHitTarget = false,
    };

    readonly SolidRectangle crossLines = new()
    {
        Anchor = Anchors.Fill, Colour = UIColours.Paper with { A = PastAlpha }, IsHitTarget = false,
    };

    readonly Image eventIcon = CreateIcon(eventIconFallback);
    readonly Image locationIcon = CreateIcon();
    readonly Image noDataInThePastIcon = CreateIcon("icons/question");
    readonly Image todayMarker = new("kit/pin")
    {
        Anchor = Anchors.TopRight, Offset = new(-8, 8), Size = new(30, 30), IsHitTarget = false,
    };

    readonly NameText number;
    CalendarManager? _calendarManager;
    Tween? fadeTween;

    /// <param name="day">The day of the season, counted from 0.</param>
    public DayDisplayCalendarMember(int day) : base($"Day_{day + 1}")
    {
        Day = day;
        Size = new(94, 161);
        number = new(Text.Number(day + 1)) { Anchor = Anchors.TopLeft, Offset = new(13, -8) };
        Add(new Panel { Kind = PanelKind.Inset, Anchor = Anchors.Fill, IsHitTarget = false });
        Add(crossLines);
        Add(outline);
        Add(number);
        Add(eventIcon);
        Add(locationIcon);
        Add(noDataInThePastIcon);
        Add(todayMarker);
        this.Navigatable.onSelected += InspectByFocus;
        OnSubmit = Choose;
    }

    public int Day { get; }

    /// <summary>How fast the outline appears and disappears, in whole fades a second.</summary>
    public float fadeSpeed { get; init; } = 0.25f;

    /// <summary>
    /// Called when the day is chosen by gamepad or keyboard, which inspect it already with the focus.
    /// </summary>
    public Action? gpSubmit { get; init; }

    /// <summary>Returns the date of this day in the current season.</summary>
    public Date GetMyDateInSeason() => new(Date.Today) { day = Day };

    /// <summary>Brings the marks of the day up to date. They do not depend on which day is inspected.</summary>
    public void Refresh()
    {
        var date = GetMyDateInSeason();
        int daysAgo = Date.Today.TotalDays - date.TotalDays;
        bool isOver = daysAgo > 0;
        todayMarker.Active = daysAgo == 0;
        crossLines.Active = isOver;
        foreach (UIObject mark in (UIObject[])[number, eventIcon, locationIcon, noDataInThePastIcon])
            mark.Alpha = isOver ? PastAlpha : 1;

        StatisticsData.Instance.TryGet(date, out var data);
        var events = EventCalendarMember.GetEvents(date, daysAgo >= 0 ? data : null);
        noDataInThePastIcon.Active = daysAgo >= 0 && data is null;
        eventIcon.Active = events.Count > 0;
        eventIcon.Picture = events.Select(static one => one.icon).FirstOrDefault(static icon => icon is not null)
            ?? eventIconFallback;

        var location = data?.GetLocationVisited();
        locationIcon.Active = location is not null && !eventIcon.Active;
        locationIcon.Picture = location?.GetSprite();
    }

    public void OnDisplayDateChanged(CalendarContext context)
    {
        _calendarManager = context.CalendarManager;
        bool isToday = Date.Today.day == Day;
        fadeTween = FadeTo(context.InspectedDay.day == Day ? 1 : isToday ? TodayAlpha : 0, fadeSpeed);
    }

    /// <summary>Fades the outline, or sets it at once while the calendar is out of sight.</summary>
    /// <returns>The running fade, or null.</returns>
    public Tween? FadeTo(float targetAlpha, float speed)
    {
        fadeTween?.Stop();
        float start = outline.Alpha;
        if (IsActiveInWorld && start != targetAlpha)
        {
            float seconds = MathF.Abs(targetAlpha - start) / speed;
            return Tween.Run(outline, seconds, progress => outline.Alpha = float.Lerp(start, targetAlpha, progress));
        }

        outline.Alpha = targetAlpha;
        return null;
    }

    /// <summary>Makes this the inspected day, unless it is already.</summary>
    public void Inspect()
    {
        if (_calendarManager is { } calendar && calendar.DateToShow.day != Day) calendar.SetInspectedDay(Day);
    }

    static Image CreateIcon(Picture? picture = null) => new(picture)
    {
        Anchor = Anchors.Centre, Offset = new(0, -16), Size = new(60, 60), IsHitTarget = false,
    };

    void InspectByFocus()
    {
        if (!ControllerManager.IsUsingPointer) Inspect();
    }

    void Choose()
    {
        if (ControllerManager.IsUsingPointer) Inspect();
        else gpSubmit?.Invoke();
    }
}
