using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Base class of the simulated people who play whole days of the real game. A shopkeeper looks at the game and does the
/// next thing that it waits for: reads what is said, opens and closes the doors, gives advice. Derived classes decide
/// how the mornings are spent and which books are recommended.
/// </summary>
/// <param name="hands">The device with which the shopkeeper acts at first.</param>
public abstract class Shopkeeper(GameHost game, Player hands, Random random)
{
    /// <summary>The game time after which a day counts as endless.</summary>
    const float MaxDaySeconds = 900;

    /// <summary>The number of moves after which a day counts as endless, also if its time stands still.</summary>
    const int MaxMovesPerDay = 4000;

    protected GameHost Game => game;

    /// <summary>The device with which the shopkeeper acts.</summary>
    protected Player Hands { get; set; } = hands;

    static ScriptableToggle IsShopOpen => CMSManager.Get<ScriptableToggle>("toggle_BookshopOpen");

    /// <summary>Plays from the map, or from the doors of the first place, to the next morning's map.</summary>
    public void PlayDay()
    {
        int today = Date.Today.TotalDays;
        PlayUntil(() => Date.Today.TotalDays != today && SceneLoader.IsReady);
        game.ConfirmPopUps();
    }

    /// <summary>Plays until a condition holds, which must do so on the same day or the next morning.</summary>
    public void PlayUntil(Func<bool> condition)
    {
        for (int moves = 0; !condition(); moves++)
        {
            if (Location.Current?.locationTime.PassedSeconds > MaxDaySeconds || moves > MaxMovesPerDay)
                throw new TimeoutException($"day {Date.Today.TotalDays} does not end: {DescribeMoment()}");
            Move();
            OnMoved();
        }
    }

    /// <summary>
    /// Presses on the line that is shown, or on one of the answers below it, or visits the shop of whoever speaks.
    /// </summary>
    public void ReadOn()
    {
        if (DialogShopManager.dialogShopManager is { IsOpen: true })
        {
            VisitShop();
            return;
        }

        var line = UIManager.GetScreen<DialogBox>().View.mainBubbleNavigatable;
        var answers = World.GetAll<DialogResponseBubble>(activeOnly: true);
        if (!UIManager.GetScreen<DialogBox>().View.IsActive) game.Play(0.2f);
        else if (line.IsNavigatable)
        {
            game.Play(Hands.LineSeconds);
            Hands.Press((UIObject)line.Object);
        }
        else if (answers.Count > 0 && answers.TrueForAll(CanBeGiven)) Hands.Press(ChooseAnswer(answers));
        else game.Play(0.2f);

        // An answer that is still appearing ignores a press.
        static bool CanBeGiven(DialogResponseBubble answer) => answer.Navigatable.onSubmit.Active;
    }

    /// <summary>Does the next thing that the game waits for, or lets some time pass.</summary>
    public virtual void Move()
    {
        if (!SceneLoader.IsReady) game.Until(static () => SceneLoader.IsReady);
        else if (!PopUpDisplayManager.YieldCompleteQueue().IsDone) game.ConfirmPopUps();
        else if (RecommendationManager.Instance is { request: not null } advice) Advise(advice);
        else if (DialogManager.IsDialogRunning) ReadOn();
        else if (Location.Current is { } day) KeepShop(day.currentState);
        else if (SceneLoader.IsCurrentScene(SceneLoader.MAP_SCENE)) SpendMorning();
        else game.Play(0.2f);
    }

    /// <summary>Spends the morning on the map, and sets off to a place with the shelves stocked.</summary>
    protected abstract void SpendMorning();

    /// <summary>Returns the book with which an open request is answered, or null for none.</summary>
    protected abstract BookInShelf? ChooseBook(List<BookInShelf> books);

    /// <summary>Returns the answer to give in a dialogue.</summary>
    protected virtual DialogResponseBubble ChooseAnswer(List<DialogResponseBubble> answers) => Pick(answers);

    /// <summary>Does something while visitors come, or lets some time pass.</summary>
    protected virtual void Trade()
    {
        if (Player.Offer is not null) Hands.TryAcceptOffer();
        else if (Happens(0.05)) UseSomething();
        else game.Play(0.5f);
    }

    /// <summary>Answers a request for advice, or closes the advice screen after the reply.</summary>
    protected virtual void Advise(RecommendationManager advice)
    {
        game.Play(0.3f);
        if (!advice.IsAwaitingAnswer) Hands.CloseAdvice();
        else if (ChooseBook(Player.ShownPositions) is { } book) Hands.Recommend(book);
        else Hands.Decline();
    }

    /// <summary>Called after each move.</summary>
    protected virtual void OnMoved() { }

    /// <summary>
    /// Buys something that is on sale on the screen, or looks at what was bought. Returns false if the player wants
    /// nothing more.
    /// </summary>
    protected bool TryBuySomething()
    {
        bool isRevealing = World.GetAll<PurchaseWindowUIHandler>(activeOnly: true)
            .Exists(static reveal => !reveal.IsReadyForNextPurchase);
        var wares = World.GetAll<PurchaseSlot>(activeOnly: true)
            .FindAll(static slot => slot.myPurchasableObjectInstance is { bought: false, IsAffordable: true });

        if (isRevealing) Hands.Press("Continue");
        else if (wares.Count > 0 && Happens(0.5)) Hands.Press(Pick(wares));
        else return false;
        return true;
    }

    /// <summary>Uses something of the place that answers, such as the goose.</summary>
    protected void UseSomething()
    {
        if (World.GetAll<InteractableObject>(activeOnly: true) is [_, ..] things) Hands.Use(Pick(things).Object);
        else game.Play(0.5f);
    }

    protected bool Happens(double chance) => random.NextDouble() < chance;
    protected T Pick<T>(IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];

    static string DescribeMoment() => DialogManager.IsDialogRunning
        ? $"the dialogue hangs in {DialogManager.Instance!.dialogueRunner.CurrentNodeName}, at the line "
            + $"'{UIManager.GetScreen<DialogBox>().View.CurrentLocalizedLine?.Text}', "
            + $"with the pointer on {PointerEvents.Hovered?.Name} and {ModalStack.Top?.Object.Name} in front"
        : $"{Location.Current?.currentState}";

    void VisitShop()
    {
        if (!TryBuySomething()) Hands.Press("Dialogue_Leave_Shop");
        game.Play(0.5f);
    }

    void KeepShop(LocationStateType phase)
    {
        bool isOpen = BookShop.Instance!.Open;
        if (phase is LocationStateType.OpeningPhase && !isOpen) Hands.OpenDoors();
        else if (phase is LocationStateType.ClosingPhase && isOpen && !IsShopOpen.on) Hands.CloseDoors();
        else if (phase is LocationStateType.OutroPhase && !UIManager.GetScreen<LocationUIManager>().Sums.IsTurned)
            Hands.TurnPage();
        else if (phase is LocationStateType.VisitorPhase) Trade();
        else game.Play(0.5f);
    }
}
