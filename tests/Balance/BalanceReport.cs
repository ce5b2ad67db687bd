using Game.Tests;

namespace Balance;

/// <summary>Prints the figures of a model player's days beside their targets, and judges the books sold.</summary>
sealed class BalanceReport(TextWriter output)
{
    /// <summary>The designed length of a day at the market, from the opening until the last visitor has left.</summary>
    static readonly Spread seconds = new(99, 94, 106);

    /// <summary>Whether the median of the books sold on any day so far lay outside its designed range.</summary>
    public bool HasFailed { get; private set; }

    /// <param name="games">The results of each game's days.</param>
    public void Print(ModelPlayer player, DayResult[][] games)
    {
        foreach (var (index, target) in player.Targets.Index())
        {
            var days = Array.ConvertAll(games, game => game[index]);
            var sold = Spread.Of(days.Select(static day => day.Sold));
            bool isOff = !target.Sold.Contains(sold.Median);
            HasFailed |= isOff;

            output.WriteLine($"{player.Name}, day {index + 1}, {games.Length} games");
            PrintLine("books sold", sold, isOff ? $"{target.Sold}   OUT OF RANGE" : target.Sold);
            PrintLine("visitors", Spread.Of(days.Select(static day => day.Visitors)), target.Visitors);
            PrintLine("requests", Spread.Of(days.Select(static day => day.Requests)), target.Requests);
            PrintLine("marks at dusk", Spread.Of(days.Select(static day => day.Money)), target.Money);
            PrintLine("seconds open", Spread.Of(days.Select(static day => day.Seconds)), seconds);
        }
    }

    void PrintLine(string what, Spread measured, object designed) =>
        output.WriteLine($"    {what,-14} {measured,-14} designed: {designed}");
}
