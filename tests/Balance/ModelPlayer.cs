using Game.Tests;

namespace Balance;

/// <summary>A way of playing that the game was balanced for, and what its first days should bring.</summary>
/// <param name="StocksForThePlace">Whether the shelves follow the visitors' tastes, instead of being even.</param>
/// <param name="FittingShare">The share of requests that are answered with a book that fits.</param>
sealed record ModelPlayer(string Name, bool StocksForThePlace, double FittingShare, DayTarget[] Targets)
{
    public static ModelPlayer[] All { get; } =
    [
        new("attentive", StocksForThePlace: true, FittingShare: 0.85,
        [
            new(Visitors: 12, Requests: 1, Sold: new(9, 6, 13), Money: new(110, 80, 150)),
            new(Visitors: 12, Requests: 2, Sold: new(9, 5, 12), Money: new(200, 150, 250)),
            new(Visitors: 13, Requests: 3, Sold: new(14, 10, 18), Money: new(340, 280, 390)),
        ]),
        new("careless", StocksForThePlace: false, FittingShare: 0.25,
        [
            new(Visitors: 12, Requests: 1, Sold: new(9, 6, 13), Money: new(110, 80, 150)),
            new(Visitors: 12, Requests: 2, Sold: new(9, 5, 12), Money: new(200, 150, 250)),
            new(Visitors: 13, Requests: 3, Sold: new(10, 7, 15), Money: new(310, 240, 380)),
        ]),
    ];
}

/// <summary>What a day was designed to bring. The visitors include the story's characters.</summary>
/// <param name="Money">The marks that the player owns in the evening.</param>
sealed record DayTarget(int Visitors, int Requests, Spread Sold, Spread Money);
