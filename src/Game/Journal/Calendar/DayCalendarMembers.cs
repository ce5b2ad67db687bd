using Engine;
using Framework;

namespace Game;

/// <summary>The weekday of the inspected day, and its number within the season.</summary>
public sealed class InspectedDayCalendarMember() : Title(size: 36), ICalendarMember
{
    public void OnDisplayDateChanged(CalendarContext context) => Text = Engine.Text.Key("Calendar_Day")
        .With("$Weekday", Engine.Text.Key(context.InspectedDay.WeekdayAsEnum.ToString()))
        .With("$DayNumber", context.InspectedDay.day + 1);
}

/// <summary>The weather of the inspected day, as far ahead as it is forecast.</summary>
public sealed class CalendarWeatherMember : Row, ICalendarMember
{
    readonly WeatherDisplayElement display =
        new(new SmallText { WordWrap = false }, "Weather_*", iconSize: 52);

    public CalendarWeatherMember() => Add(display);

    /// <summary>For how many days the weather is known in advance.</summary>
    public int daysIntoTheFuture { get; init; } = 1;

    public void OnDisplayDateChanged(CalendarContext context)
    {
        display.Active = daysIntoTheFuture >= context.DistanceToToday;
        if (context.DayData is { } data) display.SetWeather(data.weather);
        else if (display.Active && WeatherManager.GetWeatherOnDay(context.InspectedDay) is { } forecast)
            display.SetWeather(forecast.weather);
    }
}

/// <summary>The place that the shop visited on the inspected day. Hidden for a day without one.</summary>
public sealed class LocationCalendarMember : Row, ICalendarMember
{
    readonly Image icon = new() { Size = new(60, 60), IsHitTarget = false };
    readonly NameText locationText = new() { LargeFontSize = 35, WordWrap = false };

    public LocationCalendarMember()
    {
        Spacing = 16;
        Align = Anchors.Left;
        Add(icon);
        Add(locationText);
    }

    public void OnDisplayDateChanged(CalendarContext context)
    {
        var location = context.IsInTheFuture ? null : context.DayData?.GetLocationVisited();
        Active = location is not null;
        if (location is null) return;

        icon.Picture = location.GetSprite();
        locationText.Text = location.title;
    }
}

/// <summary>The books of a genre that were sold on the inspected day. A day to come keeps the last number.</summary>
public sealed class BooksSoldCalendarMember : Column, ICalendarMember
{
    readonly Genre genre;
    readonly GenreIcon icon;
    readonly NumberText displayText = new() { WordWrap = false };

    public BooksSoldCalendarMember(Genre genre)
    {
        this.genre = genre;
        Align = Anchors.Centre;
        Spacing = 2;
        icon = Add(new GenreIcon(genre, size: 50)
        {
            Components = [new Tooltip(new GenreTooltip(genre))],
        });
        Add(displayText);
    }

    /// <summary>The scale of the genre's icon by the number of sold books.</summary>
    public Curve scaleOverSales { get; init; } = new([0, 1], [1, 1]);

    public void OnDisplayDateChanged(CalendarContext context)
    {
        if (context.IsInTheFuture) return;

        int sold = context.DayData?.BooksSold[(int)genre] ?? 0;
        displayText.Text = Engine.Text.Number(sold);
        icon.LocalScale = new(scaleOverSales.Evaluate(sold));
    }
}

/// <summary>All books that were sold on the inspected day. A day to come keeps the last number.</summary>
public sealed class BooksSoldTotalCalendarMember : NameText, ICalendarMember
{
    public BooksSoldTotalCalendarMember() => FontSize = 26;

    public LocalizedString totalFormat { get; init; } = "Total_Format";

    public void OnDisplayDateChanged(CalendarContext context)
    {
        if (!context.IsInTheFuture)
            Text = totalFormat.With("$Total", context.DayData?.GetBooksSold(Genre.All) ?? 0);
    }
}

/// <summary>Reacts to days to come on which a condition holds, and to all other days.</summary>
public sealed class ConditionalCalendarMember : Component, ICalendarMember
{
    public required Conditional conditional { get; init; }
    public Action? onTrue { get; init; }
    public Action? onFalse { get; init; }

    public void OnDisplayDateChanged(CalendarContext context)
    {
        bool holds = context.IsInTheFuture && conditional.EvaluateWithParameters(context.InspectedDay);
        (holds ? onTrue : onFalse)?.Invoke();
    }
}

/// <summary>Scrolls a view back to its top whenever another day is inspected.</summary>
public sealed class ScrollViewCalendarMember(ScrollView scrollRect) : Component, ICalendarMember
{
    public void OnDisplayDateChanged(CalendarContext context) =>
        scrollRect.NormalizedPosition = scrollRect.NormalizedPosition with { Y = 1 };
}
