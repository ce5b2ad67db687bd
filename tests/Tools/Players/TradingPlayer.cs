using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// A simulated player who buys from the newspaper on the map with the mouse, and closes the shop again as soon as it
/// has arrived at a place.
/// </summary>
public sealed class TradingPlayer(GameHost game, Random random)
{
    static NewspaperUIManager Paper => UIManager.GetScreen<NewspaperUIManager>();

    /// <summary>
    /// Opens the newspaper and buys something. It is still being revealed when the method returns. Returns null if
    /// the newspaper has nothing that the player can pay for.
    /// </summary>
    public Purchase? Buy()
    {
        Paper.Open();
        game.Play(1);

        PurchaseSlot[] slots = [.. World.GetAll<PurchaseSlot>(activeOnly: true).Where(IsAffordable)];
        if (slots.Length == 0) return null;

        var slot = slots[random.Next(slots.Length)];
        var purchase = new Purchase(slot.myPurchasableObjectInstance!);
        game.Click(slot.Name);
        return purchase;

        static bool IsAffordable(PurchaseSlot slot) =>
            slot.myPurchasableObjectInstance is { bought: false } offer
            && offer.currentCost <= Inventory.Instance.money;
    }

    /// <summary>Closes the newspaper, and whatever is being revealed on it.</summary>
    public void PutPaperAway()
    {
        Paper.GetInChildren<PurchaseWindowUIHandler>()!.TryClose();
        Paper.Close();
        game.Play(0.5f).ConfirmPopUps();
    }

    /// <summary>Takes the shop from the map to a random place.</summary>
    public void GoToPlace()
    {
        LocationTemplate[] places = [.. LocationTemplate.OnMap.Where(static place => place.IsAvailable)];
        game.GoTo(places[random.Next(places.Length)].scene);
    }

    /// <summary>A purchase, with what the player had before it.</summary>
    public sealed class Purchase(PurchasableObjectInstance offer)
    {
        readonly int price = offer.currentCost;
        readonly int money = Inventory.Instance.money;
        readonly int books = Inventory.Instance.TotalBooks();

        /// <summary>Whether the player has paid the price, and has exactly what was bought.</summary>
        public bool AddsUp => offer.bought
            && Inventory.Instance.money == money - price
            && Inventory.Instance.TotalBooks() == books + ((offer.Deliver() as BookDelivery)?.Books.Sum() ?? 0)
            && offer.GetTemplate() switch
            {
                PurchasableEquipableItem thing => thing.item.IsOwned,
                PurchasableLocationTemplate pitch => pitch.location.IsUnlocked,
                _ => true,
            };

        public override string ToString() => $"{offer.GetTemplate()!.name} for {price} marks";
    }
}
