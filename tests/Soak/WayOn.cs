using Engine;
using Framework;
using Game;
using Game.Tests;
using static Soak.FaultException;

namespace Soak;

/// <summary>
/// A methodical player with one device, who finds the way on from any state of the game: closes whatever is open, and
/// then does what the screen is for, until another scene or the next phase of the day begins.
/// </summary>
sealed class WayOn(GameHost game, PlayerDevice device, Random random, Diary diary) : IDisposable
{
    const int MaxPresses = 200, PressesOfFailure = 20;
    const float MaxSeconds = 900, WaitSeconds = 0.5f;
    const float MaxSecondsToOffer = 60;
    const int FramesPerWait = 5;

    readonly Player hands = Player.Create(device, game);
    WayOut wayOut = new(game, diary);
    int presses;

    bool HasPointer => device is PlayerDevice.Mouse or PlayerDevice.Touch;

    static string Stage => $"{SceneLoader.CurrentGameSceneAddress} {Location.Current?.currentState}";

    /// <summary>Plays on to the next stage of the game. Throws if there is no way.</summary>
    public void Find()
    {
        game.Until(static () => !InputBlocker.IsGameBusy);
        string start = Stage;
        presses = 0;
        wayOut = new(game, diary);
        diary.Note("way on", device);
        diary.Remember($"finds the way on from {start} with the {device}");

        double giveUpAt = Clock.UnscaledTime + MaxSeconds;
        while (Stage == start || SceneLoader.IsCurrentScene(SceneLoader.MAIN_MENU_SCENE))
        {
            ThrowIf(presses > MaxPresses, $"{presses} presses of the {device} do not lead on from {Describe()}");
            ThrowIf(Clock.UnscaledTime > giveUpAt, $"waiting with the {device} does not lead on from {Describe()}");
            Try(Move);
            game.Until(static () => !InputBlocker.IsGameBusy);
        }
    }

    /// <summary>
    /// Waits for somebody who asks for advice, if visitors come at present, and takes up the offer. Returns whether the
    /// advice has begun.
    /// </summary>
    public bool TryBeginAdvice()
    {
        double giveUpAt = Clock.UnscaledTime + MaxSecondsToOffer;
        while (Location.Current?.currentState is LocationStateType.VisitorPhase && Clock.UnscaledTime < giveUpAt)
        {
            bool hasBegun = false;
            if (ModalStack.Top is null && Player.Offer is not null) Try(() => hasBegun = hands.TryAcceptOffer());
            else Try(Move);
            if (hasBegun) return true;
        }
        return false;
    }

    public void Dispose() => hands.Dispose();

    static string Describe() =>
        $"{Stage}, with {ModalStack.Top?.Object.Name ?? "nothing"} in front, "
        + $"{(GameTimeManager.IsPaused ? "paused" : "running")}, "
        + $"focus on {NavigatableBase.currentElement.Alive?.Object.Name}, pointer on {PointerEvents.Hovered?.Name}";

    /// <summary>Does something. If it fails, as a press on what has just gone, it counts as some presses.</summary>
    void Try(Action act)
    {
        try
        {
            act();
        }
        catch (PlayerFailedException failure)
        {
            diary.Remember(failure.Message);
            presses += PressesOfFailure;
        }
    }

    /// <summary>Does the next thing that the game waits for, or lets some time pass.</summary>
    void Move()
    {
        if (wayOut.TryLeave(hands)) presses++;
        else if (!PopUpDisplayManager.YieldCompleteQueue().IsDone) Wait();
        else if (Location.Current is { } day) KeepShop(day.currentState);
        else GoOn();
    }

    /// <summary>Lets time pass in a few long frames, so that a day does not take minutes.</summary>
    void Wait()
    {
        float frameSeconds = game.FrameSeconds;
        game.FrameSeconds = WaitSeconds / FramesPerWait;
        game.Play(WaitSeconds);
        game.FrameSeconds = frameSeconds;
    }

    void Press(UIObject button)
    {
        diary.Remember($"presses {button.Name}");
        presses++;
        hands.Press(button);
    }

    void Press(string button)
    {
        diary.Remember($"presses {button}");
        presses++;
        hands.Press(button);
    }

    void KeepShop(LocationStateType phase)
    {
        bool isOpen = BookShop.Instance!.Open;
        bool isTradeOver = !CMSManager.Get<ScriptableToggle>("toggle_BookshopOpen").on;
        bool hasToOpen = phase is LocationStateType.OpeningPhase && !isOpen;
        bool hasToClose = phase is LocationStateType.ClosingPhase && isOpen && isTradeOver;

        // In a small window a handle may be covered. The notice at the foot of the screen works the doors as well.
        var notice = World.GetAll<UIObject>(activeOnly: true).Find(static element => element.Name == "DoorNotice");
        if ((hasToOpen || hasToClose) && HasPointer && presses > 0 && notice is not null) Press(notice);
        else if (hasToOpen) hands.OpenDoors();
        else if (hasToClose) hands.CloseDoors();
        else Wait();
    }

    /// <summary>Does what the screen is for, where no shop day is running.</summary>
    void GoOn()
    {
        switch (SceneLoader.CurrentGameSceneAddress)
        {
            case SceneLoader.MAIN_MENU_SCENE:
                Press("Slot_1");
                break;
            case SceneLoader.MAP_SCENE:
                presses++;
                hands.ChoosePlace(FindPlace());
                break;
            case SceneLoader.STOCKING_SCREEN_SCENE:
                Press("Stocking_Open_Shop");
                break;
            case SceneLoader.CUSTOMIZATION_SCREEN_SCENE when IDraggableSource.draggedItem is not null && !HasPointer:
                presses++;
                hands.Cancel();
                break;
            case SceneLoader.CUSTOMIZATION_SCREEN_SCENE:
                Press("Furnish_Done");
                break;
            default:
                Wait();
                break;
        }
        Wait();
    }

    LocationTemplate FindPlace()
    {
        LocationButton[] buttons =
        [
            .. World.GetAll<LocationButton>(activeOnly: true)
                .Where(static button => button.Navigatable is { IsNavigatableInParent: true, IsOnScreen: true }),
        ];
        ThrowIf(buttons.Length == 0, "no place on the map can be chosen");
        return buttons[random.Next(buttons.Length)].Template;
    }
}
