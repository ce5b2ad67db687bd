using Engine;

namespace Game.Tests;

/// <summary>
/// A simulated player who follows the story with any device: goes where somebody has something to say, reads every
/// line, answers at random, and recommends a book when asked for one.
/// </summary>
public sealed class StoryPlayer(GameHost game, Player hands, Random random)
{
    /// <summary>The game time after which a day counts as endless.</summary>
    const float MaxDaySeconds = 900;

    /// <summary>The number of moves after which a day counts as endless, also if its time stands still.</summary>
    const int MaxMovesPerDay = 4000;

    const int BooksPerGenre = 12;

    /// <summary>The chance of going where the story goes on, instead of anywhere.</summary>
    public double Curiosity { get; init; } = 0.8;

    /// <summary>The chance of recommending the best book, instead of any or none.</summary>
    public double Skill { get; init; } = 0.7;

    /// <summary>The chance of leaving the game after a move, and coming back to it.</summary>
    public double Restlessness { get; init; }

    static ScriptableToggle IsShopOpen => CMSManager.Get<ScriptableToggle>("toggle_BookshopOpen");

    /// <summary>Plays from the map, or from the doors of the first place, to the next morning's map.</summary>
    public void PlayDay()
    {
        int today = Date.Today.TotalDays;
        for (int moves = 0; Date.Today.TotalDays == today || !SceneLoader.IsReady; moves++)
        {
            if (Location.Current?.locationTime.PassedSeconds > MaxDaySeconds || moves > MaxMovesPerDay)
                throw new TimeoutException($"day {today} does not end: {DescribeMoment()}");
            Move();
            if (Happens(Restlessness)) LeaveAndReturn();
        }
        game.ConfirmPopUps();
    }

    /// <summary>Presses on the line that is shown, or on one of the answers below it.</summary>
    public void ReadOn()
    {
        var line = UIManager.DialogViewMain.mainBubbleNavigatable;
        var answers = World.GetAll<DialogResponseBubble>(activeOnly: true);
        if (!UIManager.DialogViewMain.IsActive) game.Play(0.2f);
        else if (line.IsNavigatable) hands.Press((UIObject)line.Object);
        else if (answers.Count > 0) hands.Press(Pick(answers));
        else game.Play(0.2f);
    }

    static string DescribeMoment() => DialogManager.IsDialogRunning
        ? $"the dialogue hangs in {DialogManager.Instance!.dialogueRunner.CurrentNodeName}, at the line "
            + $"'{UIManager.DialogViewMain.CurrentLocalizedLine?.Text}', "
            + $"with the pointer on {PointerEvents.Hovered?.Name} and {ModalStack.Top?.Object.Name} in front"
        : $"{Location.Current?.currentState}";

    /// <summary>
    /// Returns the priority of the most important thing that would be said at a place today. Nothing interests more
    /// than a place that is still to be seen.
    /// </summary>
    static int GetInterest(LocationTemplate place)
    {
        if (!place.HasOccured(LocationTemplate.OC_VISITED)) return int.MaxValue;

        Location.Template = place;
        int interest = CMSManager.GetAtomsOfType<Character>()
            .Select(static character => character.TryGetHighestPriorityAppearance(out var visit) ? visit : null)
            .Where(visit => visit?.AvailableAtLocation(place) == true)
            .Select(static visit => visit!.GetPriority())
            .DefaultIfEmpty()
            .Max();
        Location.Template = null;
        return interest;
    }

    bool Happens(double chance) => random.NextDouble() < chance;
    T Pick<T>(IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];

    void SetOff()
    {
        game.ConfirmPopUps();
        GoShopping();

        LocationTemplate[] places = [.. LocationTemplate.All.Where(static place => place.IsAvailable)];
        hands.ChoosePlace(Happens(Curiosity) ? places.MaxBy(GetInterest)! : Pick(places));
        game.UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);

        var positions = Player.ShownPositions;
        for (int i = 0; i < positions.Count; i++) positions[i].SetGenre(GenreUtility.All[i % GenreUtility.All.Length]);
        hands.Press("Stocking_Open_Shop");
    }

    /// <summary>
    /// Gets books, and now and then a pitch that is on sale or a thing, without reading the newspaper.
    /// </summary>
    void GoShopping()
    {
        foreach (var counter in Inventory.Instance.storage) counter.Set(BooksPerGenre);

        foreach (var offer in CMSManager.GetAtomsOfType<PurchasableLocationTemplate>())
        {
            if (ShopSystemData.Instance.IsOnSale(offer) && Happens(0.2)) offer.location.Unlock();
        }

        var thing = Pick([.. CMSManager.GetAtomsOfType<EquipableItem>()]);
        if (!Happens(0.1) || thing.IsOwned || thing.template is { shelves.Length: > 0 }) return;

        thing.AddToOwnedSilent();
        thing.PlaceAnywhereInShop();
    }

    /// <summary>Does the next thing that the game waits for, or lets some time pass.</summary>
    void Move()
    {
        if (!SceneLoader.IsReady) game.Until(static () => SceneLoader.IsReady);
        else if (!PopUpDisplayManager.YieldCompleteQueue().IsDone) game.ConfirmPopUps();
        else if (RecommendationManager.Instance is { request: not null } advice) Advise(advice);
        else if (DialogManager.IsDialogRunning) ReadOn();
        else if (Location.Current is { } day) KeepShop(day.currentState);
        else if (SceneLoader.IsCurrentScene(SceneLoader.MAP_SCENE)) SetOff();
        else game.Play(0.2f);
    }

    /// <summary>Ends the game in a random way, whatever is going on in it, and continues the run.</summary>
    void LeaveAndReturn()
    {
        game.Restart((GameEnding)random.Next(3)).Play(1);
        hands.Press("Slot_1");
        game.Until(static () => SceneLoader.IsReady && !SceneLoader.IsCurrentScene(SceneLoader.MAIN_MENU_SCENE));
    }

    void KeepShop(LocationStateType phase)
    {
        bool isOpen = BookShop.Instance!.Open;
        if (phase is LocationStateType.OpeningPhase && !isOpen) hands.OpenDoors();
        else if (phase is LocationStateType.ClosingPhase && isOpen && !IsShopOpen.on) hands.CloseDoors();
        else if (phase is LocationStateType.OutroPhase && !UIManager.locationUIManager.Sums.IsTurned) hands.TurnPage();
        else if (phase is LocationStateType.VisitorPhase && Happens(0.05)) TapWorld();
        else game.Play(0.5f);
    }

    /// <summary>Has what answers a tap at this place speak, such as the goose.</summary>
    static void TapWorld()
    {
        var context = DialogContext.FromCurrentTime(DialogLayer.ClickedByPlayer);
        if (CMSManager.Get<Character>("char_Wagon").GetDialogSnippet(context) is { } snippet)
            DialogManager.TryStartDialog(snippet);
    }

    void Advise(RecommendationManager advice)
    {
        game.Play(0.3f);
        var books = Player.ShownPositions;
        if (!advice.IsAwaitingAnswer) hands.CloseAdvice();
        else if (books.Count == 0 || Happens(0.1)) hands.Decline();
        else hands.Recommend(Happens(Skill) ? books.MaxBy(TestAdvice.GetFit)! : Pick(books));
    }
}
