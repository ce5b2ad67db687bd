using Engine;

namespace Game;

/// <summary>
/// The part of the escape menu that warns a player who is about to leave in the middle of a shop day, and shows what
/// has been sold so far. At all other times it is empty.
/// </summary>
sealed class UnfinishedDayNote : Column
{
    readonly NameText caption = new(Text.Key("Escape_Sold_So_Far")) { FontSize = 24 };
    readonly DaySalesVisualizer sales = new();

    public UnfinishedDayNote()
    {
        Active = false;
        Spacing = 12;
        Align = Anchors.Top;
        Add(new SmallText(Text.Key("Escape_Day_Begins_Again")) { Width = 460, Align = Anchors.Top });
        Add(caption);
        Add(sales);
        Add(new DayStatisticsDisplay());
    }

    /// <summary>Shows the note with today's sales if leaving now would repeat the day, and else hides it.</summary>
    public void Refresh()
    {
        Active = Location.Current is { IsKeptWhenLeft: false };
        if (Active) Get<DayStatisticsDisplay>()!.ShowOnDay(Date.Today);
        caption.Active = sales.Active;
    }
}
