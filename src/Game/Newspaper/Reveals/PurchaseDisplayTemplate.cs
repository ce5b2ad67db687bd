namespace Game;

/// <summary>Base class of the objects by which content chooses the display that reveals a purchase.</summary>
public abstract class PurchaseDisplayTemplate
{
    public abstract PurchaseDisplayBase Instantiate();
}

/// <summary>The reveal of a box of books: the box opens, and the books are counted by genre.</summary>
public sealed class BookBoosterReveal : PurchaseDisplayTemplate
{
    public override PurchaseDisplayBase Instantiate() => new BookBoosterPurchasingDisplay();
}

/// <summary>The reveal of an item: its picture, and what it does.</summary>
public sealed class EquipableItemReveal : PurchaseDisplayTemplate
{
    public override PurchaseDisplayBase Instantiate() => new EquipableItemPurchasingDisplay();
}

/// <summary>The reveal of a place where the shop can open from now on.</summary>
public sealed class LocationReveal : PurchaseDisplayTemplate
{
    public override PurchaseDisplayBase Instantiate() => new LocationPurchasableDisplay();
}
