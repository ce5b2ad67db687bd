using Engine;
using Framework;

namespace Game;

/// <summary>
/// The part of the escape menu that warns a player who is about to leave when the run is not saved: in the middle of a
/// shop day, with the place, the date and what has been sold so far, or during a step of the tutorial. At all other
/// times it is empty.
/// </summary>
sealed class UnfinishedDayNote : Column
{
    readonly NameText placeAndDate = new() { FontSize = 24, WordWrap = false };
    readonly NameText caption = new(Text.Key("Escape_Sold_So_Far")) { FontSize = 24 };
    readonly DaySalesVisualizer sales = new();

    public UnfinishedDayNote()
    {
        Active = false;
        Spacing = 12;
        Align = Anchors.Top;
        Add(placeAndDate);
        Add(new SmallText(Text.Key("Escape_Day_Begins_Again")) { Width = 460, Align = Anchors.Top });
        Add(caption);
        Add(sales);
        Add(new DayStatisticsDisplay());
        Add(new LocationNameDisplay { text = placeAndDate });
    }

    /// <summary>Shows the note with today's sales if leaving now would repeat the day, and else hides it.</summary>
    public void Refresh()
    {
        bool isInDay = Location.Current is { IsTradeOver: false };
        Active = isInDay || Location.Current is null && GameState.IsTutorialShowing;
        if (isInDay) Get<DayStatisticsDisplay>()!.ShowOnDay(Date.Today);
        else sales.Active = false;
        placeAndDate.Active = isInDay;
        caption.Active = sales.Active;
    }
}
