using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>The saved start prices that <see cref="LockPriceFor"/> keeps for some days.</summary>
[Kind("Gameplay.Newspaper.PriceLockData")]
public sealed class PriceLockData : SaveableSingleton<PriceLockData>
{
    /// <summary>The newest lock of each offer, by the hash of the offer's name.</summary>
    public Dictionary<int, PriceLock> lockedPrices = [];

    /// <summary>Locks a price, in place of any earlier lock of the same offer.</summary>
    public void InsertPriceLock(PriceLock priceLock) => lockedPrices[priceLock.itemID] = priceLock;

    /// <summary>Finds the newest lock of an offer, which may have expired.</summary>
    public bool TryGetPriceLock(int itemID, [NotNullWhen(true)] out PriceLock? priceLock) =>
        lockedPrices.TryGetValue(itemID, out priceLock);
}

/// <summary>A start price that an offer keeps until a day, that day included.</summary>
public sealed class PriceLock
{
    public int itemID;
    public int lockedStartingPrice;
    public int lockedUntilDate;         // in total days
}
