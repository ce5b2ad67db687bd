using System.ComponentModel.DataAnnotations;
using Framework;

namespace Game;

/// <summary>A dynamic number that is the player's money.</summary>
public sealed class Money : DynamicFloat
{
    protected override IEnumerable<IUpdatable> Sources => [Inventory.Instance.money];

    protected override float Calculate(Date date) => Inventory.Instance.money.Value;
}

/// <summary>A dynamic number that counts the books of one genre, or of all genres, in storage.</summary>
public sealed class BooksInStorage : DynamicFloat
{
    public Genre genre;

    protected override IEnumerable<IUpdatable> Sources => Counters;

    IEnumerable<aint> Counters =>
        Inventory.Instance.storage.Where((_, index) => genre == Genre.All || genre == (Genre)index);

    protected override float Calculate(Date date) => Counters.Sum(static counter => counter.Value);
}

/// <summary>
/// A dynamic number that counts the shelved books of one genre. <c>All</c> counts every book, and <c>None</c> the empty
/// positions.
/// </summary>
public sealed class BooksInShop : DynamicFloat
{
    public Genre genre;

    /// <summary>The lowest and the highest shelf height that are counted.</summary>
    [Length(2, 2)] public int[] minMaxRangeInclusive = [0, 10];

    protected override IEnumerable<IUpdatable> Sources => [.. Shelves.InShelves, Shelves.totalCapacity];

    static ShelfManager Shelves => Inventory.Instance.shelfManager;

    protected override float Calculate(Date date) =>
        Shelves.GetReachableGenreAmount((minMaxRangeInclusive[0], minMaxRangeInclusive[1]), genre);
}
