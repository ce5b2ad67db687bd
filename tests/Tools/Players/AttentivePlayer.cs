using Framework;

namespace Game.Tests;

/// <summary>
/// Stocks for the place, goes where the day promises most, keeps a third more books than the shelves hold, and saves
/// for pitches and bookcases.
/// </summary>
public sealed class AttentivePlayer(GameHost game, MousePlayer mouse, Random random) : YearPlayer(game, mouse, random)
{
    const double FittingShare = 0.85, DelightingShare = 0.5;
    const float BooksPerPosition = 4 / 3f;
    const float MarksOfStory = 40, MarksPerGoal = 8, MarksPerNeglectedGoal = 30;
    const float MarksOfLastGoal = 100;          // shared by all goals of the year that are left
    const int DaysBetweenVisits = 2;            // where the journal has something open
    const int Reserve = 60;                     // marks that are kept for fees and books

    protected override PurchasableObjectInstance? ChooseOffer(List<PurchasableObjectInstance> offers)
    {
        if (offers.Find(IsGoal) is { } goal) return goal;

        var boxes = offers.FindAll(static offer => offer.GetTemplate() is PurchasableBookBooster);
        bool needsBooks = Inventory.Instance.TotalBooks() < BooksPerPosition * Capacity;
        if (needsBooks && boxes.Count > 0) return boxes.MaxBy(GetUsefulBooksPerMark);

        if (IsSaving()) return null;

        return offers
            .Where(static offer => offer.GetTemplate() is PurchasableEquipableItem)
            .Where(static offer => offer.currentCost + Reserve <= Money)
            .MaxBy(static offer => offer.currentCost);
    }

    /// <summary>Gives the thing a free slot, or else that of the least useful thing, if it outdoes that one.</summary>
    protected override SlotReference? ChooseSlot(EquipableItem item)
    {
        using var slots = ShopManager.CurrentShopSlots!.GetAllSubSlots();
        var worst = slots.Where(item.CanBePlacedAt).MinBy(GetWorth);
        return worst is not null && ThingAppraisal.GetWorth(item) > GetWorth(worst) ? worst : null;

        static float GetWorth(SlotReference slot) =>
            slot.GetItem() is { } present ? ThingAppraisal.GetWorth(present) : float.MinValue;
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

    /// <summary>Returns whether the paper has a pitch or a bookcase that the player cannot pay for yet.</summary>
    static bool IsSaving() => ShopSystemData.Instance.slotDatas.Values.Any(static slot =>
        slot is { IsEmpty: false, instance.bought: false }
        && IsGoal(slot.instance)
        && slot.instance.currentCost > Money);

    static bool IsGoal(PurchasableObjectInstance offer) => offer.GetTemplate()
        is PurchasableLocationTemplate or PurchasableEquipableItem { item.template.shelves.Length: > 0 };

    /// <summary>Rates a box by its books. Those of a genre count less the more the player has of them.</summary>
    static float GetUsefulBooksPerMark(PurchasableObjectInstance offer)
    {
        var box = (PurchasableBookBooster)offer.GetTemplate()!;
        float books = box.boosterElements.Sum(static element =>
            (element.baseAmount + 3.5f * element.additionalD6 + element.d6Modificator)
            / (15 + Inventory.Instance.TotalBooks(element.genre)));
        return books / Math.Max(1, offer.currentCost);
    }

    /// <summary>Returns what a day at a place promises, in marks, with what the journal has open there.</summary>
    float GetPromise(LocationTemplate place)
    {
        int goals = ChallengeData.Instance.activeChallenges.Items.Count(challenge =>
            challenge.journalPageName == place.GetJournalPagePath() && !challenge.IsCompleted);
        int goalsOfYear = CMSManager.GetAtomsOfType<Challenge>().Count(static challenge => !challenge.IsCompleted);
        float neglectedGoal = MathF.Max(MarksPerNeglectedGoal, MarksOfLastGoal / Math.Max(1, goalsOfYear));
        bool wasThere = StatisticsData.Instance.GetPastDays(DaysBetweenVisits)
            .Any(day => day.LocationsVisited.Items.Contains(place));

        float trade = PlaceAppraisal.GetProfit(place, PlanShelves(Capacity, place));
        float story = StoryInterest.Of(place) > 0 ? MarksOfStory : 0;
        return trade + story + goals * (wasThere ? MarksPerGoal : neglectedGoal);
    }
}
