using Framework;

namespace Game.Tests;

/// <summary>
/// Goes anywhere, stocks evenly, buys and furnishes at random, and buys boxes mostly when the shelves have gaps.
/// </summary>
public sealed class CarelessPlayer(GameHost game, MousePlayer mouse, Random random) : YearPlayer(game, mouse, random)
{
    const double FittingShare = 0.25;

    protected override PurchasableObjectInstance? ChooseOffer(List<PurchasableObjectInstance> offers)
    {
        var boxes = offers.FindAll(static offer => offer.GetTemplate() is PurchasableBookBooster);
        bool hasGaps = Inventory.Instance.TotalBooks() < Capacity;
        if (boxes.Count > 0 && Happens(hasGaps ? 0.8 : 0.05)) return Pick(boxes);

        var others = offers.Except(boxes).ToList();
        return others.Count > 0 && Happens(0.4) ? Pick(others) : null;
    }

    protected override SlotReference? ChooseSlot(EquipableItem item)
    {
        using var slots = ShopManager.CurrentShopSlots!.GetAllSubSlots();
        return slots.FirstOrDefault(slot => slot.isFree && item.CanBePlacedAt(slot));
    }

    protected override LocationTemplate ChoosePlace(LocationTemplate[] places) =>
        Array.Find(places, static place => !place.HasOccured(LocationTemplate.OC_VISITED)) ?? Pick(places);

    protected override float GetNeed(Genre genre, int shelved, LocationTemplate place) => 1f / (1 + shelved);

    protected override BookInShelf? ChooseBook(List<BookInShelf> books)
    {
        bool shallFit = Happens(FittingShare);
        var choices = books.FindAll(book =>
            shallFit == book.GetFit() >= RecommendationRequestUtility.RECOMMENDATION_SUCCESS_THRESHOLD);
        return choices.Count == 0 ? null : Pick(choices);
    }
}
