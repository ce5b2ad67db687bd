using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Soak;

/// <summary>
/// A player who looks at the game and makes one short, random move that fits the screen, with a device and in a manner
/// that change from day to day. Between any two moves the game may be ended.
/// </summary>
sealed class RandomPlayer(GameHost game, Random random, Diary diary, Circumstances circumstances) : IDisposable
{
    static readonly float[] frameRates = [10, 15, 20, 30, 30, 60, 60, 120];
    static readonly string[] languages = ["en", "de"];
    static readonly Stocking[] stockings = [.. Enum.GetValues<Stocking>(), Stocking.Full, Stocking.Full, Stocking.Full];

    readonly ScriptableToggle isMenuOpen = CMSManager.Get<ScriptableToggle>("toggle_EscapeMenu");
    readonly ScriptableToggle isShopOpen = CMSManager.Get<ScriptableToggle>("toggle_BookshopOpen");

    Player hands = Player.Create(PlayerDevice.Mouse, game);
    Manner manner;
    bool isStocked;

    /// <summary>Whether the player has chosen to quit in the escape menu.</summary>
    public bool HasQuit { get; private set; }

    /// <summary>The chance of each kind of interruption at a move. It is lower where there are many moves.</summary>
    public static double ChanceOfInterruption => Location.Current?.currentState switch
    {
        LocationStateType.VisitorPhase when RecommendationManager.Instance!.request is null => 0.0005,
        LocationStateType.VisitorPhase or LocationStateType.ClosingPhase => 0.004,
        _ => 0.01,
    };

    public void Move()
    {
        if (!SceneLoader.IsReady) game.Until(static () => SceneLoader.IsReady).Play(0.5f);
        else if (SceneLoader.IsCurrentScene(SceneLoader.MAIN_MENU_SCENE)) ContinueRun();
        else if (isMenuOpen.on) AnswerMenu();
        else if (Happens(3 * ChanceOfInterruption)) OpenMenu();
        else if (Happens(ChanceOfInterruption)) ChangeLanguage();
        else if (SceneLoader.IsCurrentScene(SceneLoader.MAP_SCENE)) BeginDay();
        else if (SceneLoader.IsCurrentScene(SceneLoader.STOCKING_SCREEN_SCENE)) Stock();
        else if (RecommendationManager.Instance is { request: not null } advice) Advise(advice);
        else KeepShop();

        // A game that is quitting has no more frames than its last save takes.
        if (!HasQuit) game.Play(random.NextSingle());
    }

    public void Dispose() => hands.Dispose();

    bool Happens(double chance) => random.NextDouble() < chance;

    T Pick<T>(IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];

    T Pick<T>(string kind) where T : struct, Enum
    {
        var choice = Pick(Enum.GetValues<T>());
        diary.Note(kind, choice);
        return choice;
    }

    void ContinueRun()
    {
        game.Play(1);
        hands.Press($"Slot_{GameSave.Instance!.id}");
    }

    void OpenMenu()
    {
        diary.Note("moves", "menu opened");
        hands.OpenMenu();
        game.Play(0.5f);
    }

    void AnswerMenu()
    {
        game.Play(0.5f);
        string button = Pick(["Escape_Continue", "Escape_Continue", "Escape_Continue", "Menu_To_Menu", "Menu_Quit"]);
        diary.Note("menu", button);
        HasQuit = button == "Menu_Quit";
        hands.Press(button);
        if (button == "Escape_Continue") game.Play(0.5f);
    }

    void ChangeLanguage()
    {
        diary.Note("moves", "language changed");
        string language = languages.First(static other => other != LocalizationManager.currentLanguage);
        SettingID.Language.TrySetValue(language);
        game.Until(() => LocalizationManager.currentLanguage == language && !InputBlocker.IsGameBusy);
    }

    void BeginDay()
    {
        var saving = circumstances.Draw();
        game.Until(() => saving.IsCompleted);

        hands.Dispose();
        hands = Player.Create(Pick<PlayerDevice>("device"), game);
        manner = Pick<Manner>("advice");
        isStocked = false;
        game.FrameSeconds = 1 / Pick(frameRates);
        game.Play(0.5f);

        var place = Pick([.. LocationTemplate.All.Where(static place => place.IsAvailable)]);
        diary.Note("season", Date.Today.SeasonAsEnum);
        diary.Note("weather", WeatherManager.todaysWeather);
        diary.Note("place", place.scene);
        hands.ChoosePlace(place);
    }

    void Stock()
    {
        if (!isStocked) StockAll(Pick(stockings));
        else if (Happens(0.6)) ChangeOneBook();
        else hands.Press(Happens(0.05) ? "Stocking_To_Map" : "Stocking_Open_Shop");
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
        if (isPuttingIn) hands.PutIn(position, genre);
        else hands.TakeOut(position);
    }

    void KeepShop()
    {
        switch (Location.Current?.currentState)
        {
            case LocationStateType.OpeningPhase when !BookShop.Instance!.Open:
                hands.OpenDoors();
                break;
            case LocationStateType.VisitorPhase:
                Trade();
                break;
            case LocationStateType.ClosingPhase when BookShop.Instance!.Open && !isShopOpen.on:
                hands.CloseDoors();
                break;
            case LocationStateType.OutroPhase when !UIManager.GetScreen<LocationUIManager>().Sums.IsTurned:
                hands.TurnPage();
                break;
        }
    }

    void Trade()
    {
        if (Player.Offer is not null && manner is not Manner.Never && Happens(0.3))
        {
            diary.Note("offers", hands.TryAcceptOffer() ? "accepted" : "just missed");
        }
        else if (Happens(0.05) && World.GetAll<Visitor>(activeOnly: true) is [_, ..] visitors)
        {
            hands.Greet(Pick(visitors));
            diary.Note("greetings", VisitorGreetingPlayerBubble.IsShowing ? "exchanged" : "missed");
        }
        else
        {
            game.Play(1);
        }
    }

    void Advise(RecommendationManager advice)
    {
        game.Play(0.5f);
        var books = Player.ShownPositions;

        if (!advice.IsAwaitingAnswer) hands.CloseAdvice();
        else if (books.Count == 0 || Happens(0.1)) hands.Decline();
        else if (World.GetAll<ShelvesView>().Exists(static view => view.IsMoreThanOneShelfAvailable) && Happens(0.2))
            hands.TurnShelves();
        else if (Happens(0.3)) hands.Select(Pick(books));
        else hands.Recommend(ChooseBook(books));

        if (advice is { request: not null, testResult: { } result }) diary.Note("replies", result.GetType().Name);
    }

    BookInShelf ChooseBook(List<BookInShelf> books) => manner switch
    {
        Manner.Good => books.MaxBy(TestAdvice.GetFit)!,
        Manner.Bad => books.MinBy(TestAdvice.GetFit)!,
        _ => Pick(books),
    };

    /// <summary>How the player answers requests for a day. With <c>Never</c>, all offers are left to run out.</summary>
    enum Manner { Good, Bad, Random, Never }

    /// <summary>How the player stocks the shelves for a day, as far as storage lasts.</summary>
    enum Stocking { Full, OneGenre, Sparse, Empty, Unchanged }
}
