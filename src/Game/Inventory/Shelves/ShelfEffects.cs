using Framework;

namespace Game;

/// <summary>An effect that puts one shelf into the shop until it is stopped.</summary>
public sealed class AddBookShelf : Effect, IStoppableEffect
{
    public required ShelfPartReference _shelfPartReference;

    /// <summary>The number of book positions that the effect adds.</summary>
    public int AddedCapacity => _shelfPartReference.capacity;

    public void RemoveEffect(GameplayEffect gameplayEffect) => _shelfPartReference.Remove();

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => _shelfPartReference.AddToInventory();
}

/// <summary>An effect that puts the shelves of a bookcase into the shop until it is stopped.</summary>
public sealed class AddBookShelves : Effect, IStoppableEffect, IDescribable
{
    public ShelfPartReference[] shelfPartReferences = [];

    /// <summary>The number of book positions that the effect adds.</summary>
    public int AddedCapacity => shelfPartReferences.Sum(static part => part.capacity);

    public string GetDescription(GameplayEffect gameplayEffect) =>
        "Add_Shelves".Localize(new StaticReplacementPair("$value", AddedCapacity.ToIntString()));

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        foreach (var part in shelfPartReferences) part.Remove();
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        foreach (var part in shelfPartReferences) part.AddToInventory();
    }
}
