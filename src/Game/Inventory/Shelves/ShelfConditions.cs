using Framework;

namespace Game;

/// <summary>Base class of conditions about the number of shelved books and of positions for them.</summary>
public abstract class ShelfCondition : Condition
{
    protected static aint ShelvedBooks => Inventory.Instance.shelfManager.totalBooksInShop;
    protected static aint Capacity => Inventory.Instance.shelfManager.totalCapacity;

    protected override IEnumerable<IUpdatable> Sources => [ShelvedBooks, Capacity];
}

/// <summary>A condition that holds while no book stands on the shelves.</summary>
public sealed class IsBookshopEmpty : ShelfCondition
{
    protected override bool EvaluateNonNegated(Date date) => ShelvedBooks.Value == 0;
}

/// <summary>A condition that holds while every shelf position has a book.</summary>
public sealed class IsBookshopFull : ShelfCondition
{
    protected override bool EvaluateNonNegated(Date date) => ShelvedBooks.Value == Capacity.Value;
}

/// <summary>A condition that holds while the shelves are full, or storage has no book left to put on them.</summary>
public sealed class IsBookshopAsFullAsPossible : ShelfCondition
{
    protected override IEnumerable<IUpdatable> Sources => [.. base.Sources, .. Inventory.Instance.storage];

    protected override bool EvaluateNonNegated(Date date) =>
        ShelvedBooks.Value == Capacity.Value || ShelvedBooks.Value == Inventory.Instance.TotalBooks();
}

/// <summary>A condition that compares the number of shelf positions in the shop with a fixed number.</summary>
public sealed class TotalShelfCapacity : ShelfCondition
{
    public CompareType comparison;
    public int value;

    protected override bool EvaluateNonNegated(Date date) => Comparisons.Compare(Capacity, value, comparison);
}
