using Engine;
using Framework;
using Game;
using Game.Tests;
using Control = Game.Tests.FocusPlayer.Control;

namespace Soak;

/// <summary>
/// A player who looks at the game and makes one short, random move that fits the screen, with a device and in a manner
/// that change from day to day. Between any two moves the game may be ended.
/// </summary>
sealed class RandomPlayer(GameHost game, Random random, Diary diary, Circumstances circumstances)
    : Shopkeeper(game, Player.Create(PlayerDevice.Mouse, game), random), IDisposable
{
    static readonly float[] frameRates = [10, 15, 20, 30, 30, 60, 60, 120];
    static readonly string[] languages = ["en", "de"];
    static readonly string[] menuButtons =
        ["Escape_Continue", "Escape_Continue", "Escape_Continue", "Menu_To_Menu", "Menu_Quit"];

    static readonly Stocking[] stockings = [.. Enum.GetValues<Stocking>(), Stocking.Full, Stocking.Full, Stocking.Full];

    readonly ScriptableToggle isMenuOpen = CMSManager.Get<ScriptableToggle>("toggle_EscapeMenu");
    readonly WayOut wayOut = new(game, diary);

    Manner manner;
    int preparedDay = -1;
    bool isStocked;
    bool hasOpenedMenu;                     // on purpose

    /// <summary>The chance of each kind of interruption at a move. It is lower where there are many moves.</summary>
    public static double ChanceOfInterruption => Location.Current?.currentState switch
    {
        LocationStateType.VisitorPhase when RecommendationManager.Instance!.request is null => 0.0005,
        LocationStateType.VisitorPhase or LocationStateType.ClosingPhase => 0.004,
        _ => 0.01,
    };

    /// <summary>The chance that a careless player does not go on sensibly after a move.</summary>
    public static double ChanceOfSlip => 20 * ChanceOfInterruption;

    /// <summary>The device with which the player acts today.</summary>
    public Player Device => Hands;

    static bool IsPaperOpen => ModalStack.Top?.Object is NewspaperUIManager or PurchaseWindowUIHandler;

    /// <summary>Whether a window is open that has nothing to do with the day.</summary>
    static bool IsCovered => Alert.IsOpen || ModalStack.Top?.Object is not
        (null or DaySums or DialogBox or IPopUpDisplay or NewspaperUIManager or PurchaseWindowUIHandler
            or RecommendationScreen);

    public override void Move()
    {
        if (InputBlocker.IsGameBusy) Game.Until(static () => !InputBlocker.IsGameBusy).Play(0.5f);
        else if (isMenuOpen.on && ModalStack.Top?.Object.GetInParents<EscapeMenu>() is not null) AnswerMenu();
        else if (IsCovered) wayOut.TryLeave(Hands);
        else if (SceneLoader.IsCurrentScene(SceneLoader.MAIN_MENU_SCENE)) ContinueRun();
        else if (Happens(3 * ChanceOfInterruption)) OpenMenu();
        else if (Happens(ChanceOfInterruption)) ChangeLanguage();
        else if (IsPaperOpen && !DialogManager.IsDialogRunning) ReadPaper();
        else if (!PopUpDisplayManager.YieldCompleteQueue().IsDone) Hands.ReadPopUps();
        else if (SceneLoader.IsCurrentScene(SceneLoader.STOCKING_SCREEN_SCENE)) Stock();
        else if (SceneLoader.IsCurrentScene(SceneLoader.CUSTOMIZATION_SCREEN_SCENE)) Furnish();
        else base.Move();
    }

    /// <summary>Goes on with any device.</summary>
    public void ChangeDevice()
    {
        Hands.Dispose();
        Hands = Player.Create(Pick<PlayerDevice>("device"), Game);
    }

    public void Dispose() => Hands.Dispose();

    protected override void SpendMorning()
    {
        if (preparedDay != Date.Today.TotalDays) PrepareDay();
        else if (Happens(0.3) && IsShown("Paper")) Hands.Press("Paper");
        else if (Happens(0.3) && IsShown("Furnish")) Hands.Press("Furnish");
        else ChoosePlace();
    }

    protected override void Trade()
    {
        if (Player.Offer is not null && manner is not Manner.Never && Happens(0.3))
        {
            diary.Note("offers", Hands.TryAcceptOffer() ? "accepted" : "just missed");
        }
        else if (Happens(0.05) && World.GetAll<Visitor>(activeOnly: true) is [_, ..] visitors)
        {
            Hands.Greet(Pick(visitors));
            diary.Note("greetings", VisitorGreetingPlayerBubble.IsShowing ? "exchanged" : "missed");
        }
        else if (Happens(0.05))
        {
            UseSomething();
        }
        else
        {
            Game.Play(1);
        }
    }

    protected override void Advise(RecommendationManager advice)
    {
        Game.Play(0.5f);
        var books = Player.ShownPositions;

        if (!advice.IsAwaitingAnswer) Hands.CloseAdvice();
        else if (books.Count == 0 || Happens(0.1)) Hands.Decline();
        else if (World.GetAll<ShelvesView>().Exists(static view => view.IsMoreThanOneShelfAvailable) && Happens(0.2))
            Hands.TurnShelves();
        else if (Happens(0.3)) Hands.Select(Pick(books));
        else Hands.Recommend(ChooseBook(books)!);

        if (advice is { request: not null, testResult: { } result }) diary.Note("replies", result.GetType().Name);
    }

    protected override BookInShelf? ChooseBook(List<BookInShelf> books) => manner switch
    {
        Manner.Good => books.MaxBy(TestAdvice.GetFit)!,
        Manner.Bad => books.MinBy(TestAdvice.GetFit)!,
        _ => Pick(books),
    };

    static bool IsShown(string button) =>
        World.GetAll<UIObject>(activeOnly: true).Exists(found => found.Name == button);

    T Pick<T>(string kind) where T : struct, Enum
    {
        var choice = Pick(Enum.GetValues<T>());
        diary.Note(kind, choice);
        return choice;
    }

    void ContinueRun()
    {
        Game.Play(1);
        Hands.Press($"Slot_{GameSave.Instance!.id}");
    }

    void OpenMenu()
    {
        diary.Note("moves", "menu opened");
        hasOpenedMenu = true;
        Hands.OpenMenu();
        Game.Play(0.5f);
    }

    void AnswerMenu()
    {
        Game.Play(0.5f);
        string button = hasOpenedMenu ? Pick(menuButtons) : "Escape_Continue";
        hasOpenedMenu = false;
        diary.Note("menu", button);
        Hands.Press(button);
        if (button == "Escape_Continue") Game.Play(0.5f);
    }

    void ChangeLanguage()
    {
        diary.Note("moves", "language changed");
        string language = languages.First(static other => other != LocalizationManager.currentLanguage);
        SettingID.Language.TrySetValue(language);
        Game.Until(() => LocalizationManager.currentLanguage == language && !InputBlocker.IsGameBusy);
    }

    void PrepareDay()
    {
        var saving = circumstances.Draw();
        Game.Until(() => saving.IsCompleted);

        preparedDay = Date.Today.TotalDays;
        ChangeDevice();
        manner = Pick<Manner>("advice");
        isStocked = false;
        Game.FrameSeconds = 1 / Pick(frameRates);
    }

    void ReadPaper()
    {
        if (!TryBuySomething()) wayOut.TryLeave(Hands);
    }

    void ChoosePlace()
    {
        var place = Pick([.. LocationTemplate.OnMap.Where(static place => place.IsAvailable)]);
        diary.Note("season", Date.Today.SeasonAsEnum);
        diary.Note("weather", WeatherManager.todaysWeather);
        diary.Note("place", place.scene);
        Hands.ChoosePlace(place);
    }

    /// <summary>Moves one of the player's things or keeps a layout, or leaves the furnishing screen.</summary>
    void Furnish()
    {
        if (Keyboard.IsTyping && Hands is FocusPlayer) Hands.Cancel();              // the name of a layout
        else if (IDraggableSource.draggedItem is { } item) PutDown(item);
        else if (Happens(0.1)) Hands.Press("Furnish_Done");
        else if (IsShown("KeepLayout") && Happens(0.7)) UseLayouts();
        else if (World.GetAll<EquipableItemUISlot>(activeOnly: true) is [_, ..] cards && Happens(0.7))
            Hands.Press(Pick(cards));
        else TurnToTab();
    }

    void TurnToTab()
    {
        bool wantsLayouts = IsShown("property_Layouts") && Happens(0.4);
        if (Hands is FocusPlayer focus) focus.Press(wantsLayouts ? Control.Layouts : Control.Next);
        else if (wantsLayouts) Hands.Press("property_Layouts");
        else Hands.Press(Pick(World.GetAll<AttributeFilterToggle>(activeOnly: true)));
    }

    /// <summary>Keeps a layout, or sets up, renames or deletes one.</summary>
    void UseLayouts()
    {
        var buttons = World.GetAll<RoundButton>(activeOnly: true)
            .FindAll(static button => button.Parent?.Parent?.Name == "Layout");
        if (buttons.Count == 0 || Happens(0.5)) Hands.Press("KeepLayout");
        else Hands.Press(Pick(buttons));
        diary.Note("layouts", ShopPresetManager.PresetCount);
    }

    void PutDown(EquipableItem item)
    {
        var slots = World.GetAll<SlotDisplay>(activeOnly: true)
            .FindAll(display => item.CanBePlacedAt(display.slotReference));
        if (slots.Count > 0) Hands.Use(Pick(slots).Object);
        else Hands.Cancel();
        diary.Note("furnishing", item.IsPlaced ? "placed" : "not placed");
    }

    void Stock()
    {
        if (!isStocked) StockAll(Pick(stockings));
        else if (Player.ShownPositions.Count > 0 && Happens(0.6)) ChangeOneBook();
        else Hands.Press(Happens(0.05) ? "Stocking_To_Map" : "Stocking_Open_Shop");
    }

    /// <summary>Stocks every position directly. Doing it all by hand would take longer than the day.</summary>
    void StockAll(Stocking stocking)
    {
        diary.Note("stocking", stocking);
        isStocked = true;
        if (stocking is Stocking.Unchanged) return;

        var favourite = Pick(GenreUtility.All);
        foreach (var position in Player.ShownPositions) position.SetGenre(Genre.None);
        foreach (var position in Player.ShownPositions)
        {
            position.SetGenre(stocking switch
            {
                Stocking.Full => Inventory.Instance.GetRandomAvailableGenre(),
                Stocking.OneGenre => favourite,
                Stocking.Sparse when Happens(0.1) => Pick(GenreUtility.All),
                _ => Genre.None,
            });
        }
    }

    void ChangeOneBook()
    {
        var position = Pick(Player.ShownPositions);
        var genre = Pick(GenreUtility.All);
        bool isPuttingIn = Inventory.Instance.storage[(int)genre] > 0 && Happens(0.5);

        diary.Note("moves", isPuttingIn ? "book put in" : "book taken out");
        if (isPuttingIn) Hands.PutIn(position, genre);
        else Hands.TakeOut(position);
    }

    /// <summary>How the player answers requests for a day. With <c>Never</c>, all offers are left to run out.</summary>
    enum Manner { Good, Bad, Random, Never }

    /// <summary>How the player stocks the shelves for a day, as far as storage lasts.</summary>
    enum Stocking { Full, OneGenre, Sparse, Empty, Unchanged }
}
