using Engine;
using Framework;

namespace Game.Tests;

/// <summary>The kinds of device with each of which the whole game can be played.</summary>
public enum PlayerDevice { Mouse, Keyboard, Gamepad, Touch }

/// <summary>
/// Thrown when a simulated player does not find something on the screen, or an action has not the expected effect.
/// </summary>
public sealed class PlayerFailedException(string message) : Exception(message);

/// <summary>
/// Base class of the simulated players, each of whom has one device and acts through its events alone. A player reads
/// the game's state as a person reads the screen. An action that has not the expected effect throws.
/// </summary>
public abstract class Player(GameHost game) : IDisposable
{
    /// <summary>The time that a player takes to look at whatever has just appeared.</summary>
    const float GlanceSeconds = 0.5f;

    static readonly string[] doorSides = ["left", "right"];

    /// <summary>The oldest offer to give advice that waits for the player, or null.</summary>
    public static OfferView? Offer => SaleBubbleVisualization.IdleRecommendationRequestsCount == 0
        ? null
        : World.GetAll<SaleBubbleVisualization>(activeOnly: true)
            .Find(static bubble => bubble.IsOfferWaiting && bubble.View.Offer.IsOldest)?.View.Offer;

    /// <summary>The book positions on the stocking screen, or on the shown page of the advice screen.</summary>
    public static List<BookInShelf> ShownPositions => RecommendationManager.Instance is null
        ? [.. World.GetAll<Shelf>(activeOnly: true).SelectMany(static shelf => shelf.BooksInShelf)]
        : [.. TestAdvice.ShownBooks];

    /// <summary>
    /// The seconds that the player takes to read a page, such as the newspaper's or the day's sums. By default none.
    /// </summary>
    public float PageSeconds { get; init; }

    /// <summary>The seconds that the player takes to read what somebody says. By default none.</summary>
    public float LineSeconds { get; init; }

    protected GameHost Host => game;

    /// <summary>Whether a dialogue is running, or its box has not gone yet.</summary>
    static bool IsSomebodyTalking =>
        DialogManager.IsDialogRunning
        || CMSManager.Get<ScriptableConditionContainer>("condition_IsInteractionBlocked").isTrue;

    public static Player Create(PlayerDevice device, GameHost game) => device switch
    {
        PlayerDevice.Mouse => new MousePlayer(game),
        PlayerDevice.Keyboard => new KeyboardPlayer(game),
        PlayerDevice.Gamepad => new GamepadPlayer(game),
        _ => new TouchPlayer(game),
    };

    /// <summary>Presses the named button of the current screen.</summary>
    public abstract void Press(string button);

    /// <summary>Presses an element that may be moving, without checking that it is reached.</summary>
    public abstract void Press(UIObject element);

    /// <summary>Opens the escape menu. A pointer can do so only on a screen with a button for it.</summary>
    public abstract void OpenMenu();

    /// <summary>Presses what leaves the window in front. A pointer has no button for that, and does nothing.</summary>
    public abstract void Cancel();

    /// <summary>Confirms whatever has the focus. A pointer has no button for that, and does nothing.</summary>
    public abstract void Submit();

    /// <summary>Turns the advice screen to the next page of bookcases.</summary>
    public abstract void TurnShelves();

    /// <summary>Greets a visitor if they can be reached. Whatever covers them gets the press instead.</summary>
    public abstract void Greet(Visitor visitor);

    /// <summary>Presses something in the world that answers, such as the goose, if it can be reached.</summary>
    public abstract void Use(SceneObject thing);

    /// <summary>Reads and confirms whatever is announced on the map or in the newspaper.</summary>
    public void ReadPopUps()
    {
        while (!PopUpDisplayManager.YieldCompleteQueue().IsDone)
        {
            game.Play(GlanceSeconds);
            ConfirmPopUp();
            game.Play(GlanceSeconds);
        }
    }

    /// <summary>
    /// Confirms whatever is announced on the map, and then chooses a place there, which begins the change to the
    /// stocking screen.
    /// </summary>
    public void ChoosePlace(LocationTemplate place)
    {
        ReadPopUps();
        Press(place.scene);
        if (SceneLoader.IsReady && ControllerManager.IsTouch) Press("Map_Set_Up");

        Expect(!SceneLoader.IsReady && GameState.Instance.selectedLocation == place.name, $"choose {place.name}");
    }

    /// <summary>Puts a book of a genre from storage into a position on the stocking screen.</summary>
    public void PutIn(BookInShelf position, Genre genre)
    {
        SelectGenre(genre);
        Paint(position);
        Expect(position.Genre == genre, $"put in a book of {genre}");
    }

    /// <summary>Takes a book on the stocking screen back into storage.</summary>
    public void TakeOut(BookInShelf position)
    {
        Erase(position);
        Expect(position.Genre is Genre.None, "take out a book");
    }

    /// <summary>Waits until the doors of the shop can be opened, and opens both.</summary>
    public void OpenDoors() => UseDoors("Open");

    /// <summary>Waits until the doors of the shop can be closed, and closes both.</summary>
    public void CloseDoors() => UseDoors("Close");

    /// <summary>
    /// Takes up the oldest offer. Returns false if it has run out, or somebody has begun to talk, while the player
    /// looked at it.
    /// </summary>
    public bool TryAcceptOffer()
    {
        var offer = Offer;
        game.Play(GlanceSeconds);
        if (offer is not { IsOpen: true }) return false;

        Accept(offer);
        if (IsSomebodyTalking) return false;
        if (RecommendationManager.Instance!.IsAwaitingAnswer)
        {
            game.Play(GlanceSeconds);
            return true;
        }

        Expect(!offer.IsOpen, "accept an offer");
        return false;
    }

    /// <summary>Selects a book on the shown page of the advice screen.</summary>
    public void Select(BookInShelf book)
    {
        if (RecommendationManager.Instance!.SelectedBook != book) PointAt(book);
        Expect(RecommendationManager.Instance.SelectedBook == book, "select a book");
    }

    /// <summary>Answers the open request with a book on the shown page, and reads the reply.</summary>
    public void Recommend(BookInShelf book)
    {
        var profile = book.GetProfile();
        Select(book);
        ConfirmRecommendation();
        Expect(RecommendationManager.Instance!.testResult?.bookProfile == profile, "recommend a book");
        game.Play(GlanceSeconds);
    }

    /// <summary>Answers the open request without a book, and reads the reply.</summary>
    public void Decline()
    {
        Press("Advice_Not_Today");
        Expect(RecommendationManager.Instance!.testResult is FailedAborted, "decline a request");
        game.Play(GlanceSeconds);
    }

    /// <summary>Closes the advice screen after the visitor's reply.</summary>
    public void CloseAdvice()
    {
        Press("Advice_Close");
        Expect(RecommendationManager.Instance!.request is null, "close the recommendation screen");
    }

    /// <summary>Waits for the day's sums, skips their counting and turns their page.</summary>
    public void TurnPage()
    {
        var sums = UIManager.GetScreen<LocationUIManager>().Sums;
        game.Until(() => sums.Active).Play(GlanceSeconds + PageSeconds);

        Press("Day_Turn_Page");
        if (!sums.IsTurned) Press("Day_Turn_Page");
        Expect(sums.IsTurned, "turn the page");
    }

    /// <summary>Unplugs the player's device, if it is one that can be unplugged.</summary>
    public virtual void Dispose() => GC.SuppressFinalize(this);

    protected abstract void SelectGenre(Genre genre);
    protected abstract void Paint(BookInShelf position);
    protected abstract void Erase(BookInShelf position);
    protected abstract void Accept(OfferView offer);
    protected abstract void PointAt(BookInShelf book);
    protected abstract void ConfirmRecommendation();

    protected void Expect(bool hasWorked, string action)
    {
        if (hasWorked) return;

        throw new PlayerFailedException(
            $"the {GetType().Name} could not {action} at {1 / game.FrameSeconds:0} frames a second; "
            + $"device: {ControllerManager.CurrentControllerType}, hovered: {PointerEvents.Hovered?.Name}, "
            + $"focus: {NavigatableBase.currentElement?.Object.Name}, modal: {ModalStack.Top?.Object.Name}");
    }

    /// <summary>Presses the button of the pop-up in front. There is none while the next pop-up is on its way.</summary>
    void ConfirmPopUp()
    {
        if (ModalStack.Top?.Object.GetAll<TextButton>(activeOnly: true) is [var button, ..]) Press(button);
    }

    void UseDoors(string verb)
    {
        var handles = Array.ConvertAll(doorSides, side => BookShop.Instance!.Object.GetAll<SceneObject>()
            .Find(found => found.Name == $"{verb}_{side}")!);
        game.Until(() => Array.Exists(handles, static handle => handle.Active));
        game.Play(GlanceSeconds);

        foreach (var handle in handles.Where(static handle => handle.Active))
        {
            Press(handle.Name);
            Expect(!handle.Active, $"use the door {handle.Name}");
        }
    }
}
