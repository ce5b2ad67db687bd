using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Base class of the model players for whom the year was balanced. A year player does everything on the game's own
/// screens: buys from the newspaper, furnishes the wagon, chooses a place, stocks the shelves and gives advice.
/// </summary>
public abstract class YearPlayer(GameHost game, MousePlayer mouse, Random random) : Shopkeeper(game, mouse, random)
{
    const float ScreenSeconds = 0.7f;           // that a screen takes to open, or a camera to turn

    const double ChanceOfAction = 0.05;
    const int StartingMoney = 20;

    readonly HashSet<string> givenAnswers = [];
    int spentOnThings;

    /// <summary>Called on the map in the morning, and again after each errand, where the game can be left.</summary>
    public Action? OnPause { get; init; }

    /// <summary>The takings so far, less fees and books.</summary>
    public int Profit => Money - StartingMoney + spentOnThings;

    protected static int BooksOnShelves => Inventory.Instance.shelfManager.totalBooksInShop;
    protected static int Capacity => Inventory.Instance.shelfManager.totalCapacity;
    protected static int Money => Inventory.Instance.money;

    /// <summary>Returns the next of the offers that the player can pay for, or null to fold the paper.</summary>
    protected abstract PurchasableObjectInstance? ChooseOffer(List<PurchasableObjectInstance> offers);

    /// <summary>Returns where a thing should stand, or null to leave it in the tray.</summary>
    protected abstract SlotReference? ChooseSlot(EquipableItem item);

    /// <summary>Returns where to open the shop today.</summary>
    protected abstract LocationTemplate ChoosePlace(LocationTemplate[] places);

    /// <summary>Returns how much the player wants one more book of a genre on the shelves.</summary>
    protected abstract float GetNeed(Genre genre, int shelved, LocationTemplate place);

    /// <summary>Gives no answer twice to the questions of the case, which come back until they are solved.</summary>
    protected override DialogResponseBubble ChooseAnswer(List<DialogResponseBubble> answers)
    {
        if (DialogManager.Instance!.dialogueRunner.CurrentNodeName != "Isolde_Case") return base.ChooseAnswer(answers);

        var newAnswers = answers.FindAll(answer => !givenAnswers.Contains(GetText(answer)));
        var choice = Pick(newAnswers.Count > 0 ? newAnswers : answers);
        givenAnswers.Add(GetText(choice));
        return choice;

        static string GetText(DialogResponseBubble answer) => answer.GetAll<NameText>()[0].ShownText;
    }

    /// <summary>Sets off what waits for the player in the shop, such as a desk bell.</summary>
    protected override void OnMoved()
    {
        if (Location.Current?.currentState is not LocationStateType.VisitorPhase || !Happens(ChanceOfAction)) return;
        if (RecommendationManager.Instance!.request is not null || DialogManager.IsDialogRunning) return;

        foreach (var icon in World.GetAll<ActionIcon>(activeOnly: true)) mouse.Press(icon.GetAll<CardButton>()[0]);
    }

    protected override void SpendMorning()
    {
        mouse.ReadPopUps();
        Game.Play(mouse.PageSeconds);
        OnPause?.Invoke();
        if (IsShown("Paper")) ReadPaper();
        OnPause?.Invoke();
        if (IsShown("Furnish")) Furnish();
        OnPause?.Invoke();

        var place = ChoosePlace([.. LocationTemplate.OnMap.Where(static place => place.IsAvailable)]);
        mouse.ChoosePlace(place);
        Game.UntilIn(SceneLoader.STOCKING_SCREEN_SCENE).Play(mouse.PageSeconds);
        Stock(place);
        mouse.Press("Stocking_Open_Shop");
    }

    static bool IsShown(string button) =>
        World.GetAll<UIObject>(activeOnly: true).Exists(found => found.Name == button);

    void ReadPaper()
    {
        mouse.Press("Paper");
        Game.Play(ScreenSeconds + mouse.PageSeconds);
        while (ChooseSlotToBuy() is { } slot) Buy(slot);

        mouse.Press("close");
        Game.Play(ScreenSeconds);
        mouse.ReadPopUps();
    }

    PurchaseSlot? ChooseSlotToBuy()
    {
        var slots = World.GetAll<PurchaseSlot>(activeOnly: true);
        var offers = slots.Select(static slot => slot.myPurchasableObjectInstance).OfType<PurchasableObjectInstance>()
            .Where(static offer => !offer.bought && (offer.currentCost == 0 || offer.currentCost <= Money));
        var choice = ChooseOffer([.. offers]);
        return slots.Find(slot => choice is not null && slot.myPurchasableObjectInstance == choice);
    }

    void Buy(PurchaseSlot slot)
    {
        var offer = slot.myPurchasableObjectInstance!;
        mouse.Press(slot.Name);
        if (!offer.bought) throw new InvalidOperationException($"{offer.GetTemplate()} could not be bought");

        if (offer.GetTemplate() is not PurchasableBookBooster) spentOnThings += offer.currentCost;

        var reveal = World.GetAll<PurchaseWindowUIHandler>(activeOnly: true)
            .Find(static window => !window.IsReadyForNextPurchase);
        while (reveal is { IsReadyForNextPurchase: false })
        {
            Game.Play(ScreenSeconds);
            if (!reveal.IsReadyForNextPurchase) mouse.Press("Continue");
        }
        Game.Play(ScreenSeconds);
        mouse.ReadPopUps();
    }

    /// <summary>Places what is new on the furnishing screen, if there is room or a reason for it.</summary>
    void Furnish()
    {
        if (!ChooseMoves().Any()) return;

        mouse.Press("Furnish");
        Game.UntilIn(SceneLoader.CUSTOMIZATION_SCREEN_SCENE).Play(ScreenSeconds);
        foreach (var (item, slot) in ChooseMoves()) Place(item, slot);

        mouse.Press("Furnish_Done");
        Game.UntilIn(SceneLoader.MAP_SCENE).Play(ScreenSeconds);
    }

    IEnumerable<(EquipableItem Item, SlotReference Slot)> ChooseMoves()
    {
        foreach (var item in Slots.Instance.ownedItems.Items.ToArray())
        {
            if (!item.IsPlaced && ChooseSlot(item) is { } slot) yield return (item, slot);
        }
    }

    void Place(EquipableItem item, SlotReference slot)
    {
        mouse.Press(slot.andAttributes[0].name);
        Game.Play(ScreenSeconds);
        var card = GameHost.Find<UIObject>(item.name);
        card.GetInParents<ScrollView>()?.ScrollIntoView(card);          // as the mouse wheel does
        mouse.Press(item.name);
        Game.Play(ScreenSeconds);

        var display = World.GetAll<SlotDisplay>(activeOnly: true).Find(display => display.slotReference == slot)!;
        Game.Click(display.Object.Get<NavigatableElement>()!.GetViewportRect().Centre * Screen.Size);
        if (slot.GetItem() != item) throw new InvalidOperationException($"{item} could not be placed in {slot}");
    }

    /// <summary>Changes what stands on the shelves into what the player wants there.</summary>
    void Stock(LocationTemplate place)
    {
        var positions = Player.ShownPositions;
        var plan = PlanShelves(positions.Count, place);
        var surplus = positions.Where(position => position.Genre is not Genre.None && !Take(position.Genre)).ToList();
        var gaps = positions.FindAll(static position => position.Genre is Genre.None);
        var missing = GenreUtility.All.SelectMany(genre => Enumerable.Repeat(genre, plan[(int)genre]));
        foreach (var (position, genre) in gaps.Concat(surplus).Zip(missing)) mouse.PutIn(position, genre);

        bool Take(Genre genre) => plan[(int)genre] > 0 && plan[(int)genre]-- > 0;
    }

    /// <summary>Returns how many books of each genre the player wants on the shelves for a day at a place.</summary>
    protected int[] PlanShelves(int positions, LocationTemplate place)
    {
        int[] plan = new int[GenreUtility.GENRE_COUNT];
        for (int i = 0; i < positions; i++)
        {
            var available = GenreUtility.All.Where(genre => plan[(int)genre] < Inventory.Instance.TotalBooks(genre));
            if (!available.Any()) break;

            plan[(int)available.MaxBy(genre => GetNeed(genre, plan[(int)genre], place))]++;
        }
        return plan;
    }
}
