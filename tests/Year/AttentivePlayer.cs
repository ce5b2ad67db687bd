using Game;
using Game.Tests;

namespace Year;

/// <summary>
/// Stocks for the place, goes where the day promises most, keeps a third more books than the shelves hold, and saves
/// for pitches and bookcases.
/// </summary>
sealed class AttentivePlayer(GameHost game, MousePlayer mouse, Random random) : YearPlayer(game, mouse, random)
{
    const double FittingShare = 0.85, DelightingShare = 0.5;
    const float BooksPerPosition = 4 / 3f;
    const int Reserve = 125;                    // marks that are kept for fees and books

    protected override PurchasableObjectInstance? ChooseOffer(List<PurchasableObjectInstance> offers)
    {
        var forSale = ShopSystemData.Instance.slotDatas.Values
            .Where(static slot => slot is { IsEmpty: false, instance.bought: false })
            .Select(static slot => slot.instance!);
        bool isSaving = forSale.Any(static offer => IsGoal(offer) && offer.currentCost > Money);

        if (offers.Find(IsGoal) is { } goal) return goal;

        var boxes = offers.Where(static offer => offer.GetTemplate() is PurchasableBookBooster);
        if (Inventory.Instance.TotalBooks() < BooksPerPosition * Capacity && boxes.Any()) return boxes.MinBy(GetPricePerBook);

        var things = offers.Where(offer => offer.GetTemplate() is PurchasableEquipableItem && offer.currentCost + Reserve <= Money);
        return isSaving ? null : things.MaxBy(static offer => offer.currentCost);
    }

    protected override SlotReference? ChooseSlot(EquipableItem item)
    {
        using var slots = ShopManager.CurrentShopSlots!.GetAllSubSlots();
        return slots.FirstOrDefault(slot => slot.isFree && item.CanBePlacedAt(slot));
    }

    protected override LocationTemplate ChoosePlace(LocationTemplate[] places) =>
        Array.Find(places, static place => !place.HasOccured(LocationTemplate.OC_VISITED)) ?? places.MaxBy(GetPromise)!;

    protected override float GetNeed(Genre genre, int shelved, LocationTemplate place)
    {
        float share = LocationDemand.GetWantedGenres(place).FirstOrDefault(demand => demand.Genre == genre).Share;
        var curve = SalesCurve.instance;
        return (0.05f + share) * (curve.Evaluate(shelved + 1, genre) - curve.Evaluate(shelved, genre));
    }

    protected override BookInShelf? ChooseBook(List<BookInShelf> books)
    {
        bool shallFit = Happens(FittingShare), shallDelight = Happens(DelightingShare);
        var choices = books.FindAll(book => Rate(book) == (shallFit, shallFit && shallDelight));
        if (choices.Count == 0) choices = books.FindAll(book => Rate(book).Fits == shallFit);
        return choices.Count == 0 ? null : Pick(choices);
    }

    static (bool Fits, bool Delights) Rate(BookInShelf book)
    {
        float fit = book.GetFit();
        return (fit >= RecommendationRequestUtility.RECOMMENDATION_SUCCESS_THRESHOLD,
            fit >= RecommendationRequestUtility.RECOMMENDATION_EXCITED_THRESHOLD);
    }

    static bool IsGoal(PurchasableObjectInstance offer) =>
        offer.GetTemplate() is PurchasableLocationTemplate or PurchasableEquipableItem { item.template.shelves.Length: > 0 };

    static float GetPricePerBook(PurchasableObjectInstance offer) =>
        offer.currentCost / (float)((PurchasableBookBooster)offer.GetTemplate()!).minBookCount;

    float GetPromise(LocationTemplate place)
    {
        float visitors = LocationDemand.GetExpectedVisitors(place).Sum(static visitor => visitor.Count);
        return visitors * 15 - place.GetPriceOfAttendance();
    }
}
