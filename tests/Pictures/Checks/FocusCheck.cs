using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Walks the focus of a screen with the D-pad. Whatever the mouse could click has to be in reach of the gamepad and to
/// lead back, nothing else may get the focus, no step may lead where nobody expects it, the legend may only name buttons
/// that do something, and every list can be read to its end.
/// </summary>
sealed class FocusCheck : IScreenCheck
{
    const float FrameSeconds = 1e-4f;           // so short that nothing on the screen moves on

    public IEnumerable<string> FindFaults(GameHost game, SimulatedGamepad gamepad)
    {
        // A wheel or a cursor that the stick moves has taken over from the focus.
        bool isFocusInUse = NavigatableControllerGlobal.Instance is { IsRunning: true }
            && LocationControllerCursor.Instance is not { IsShown: true }
            && NavigatableBase.currentElement?.Object is not LocationControllerCursor
            && ModalStack.InputOwner is null;
        if (InputBlocker.IsGameBusy || !isFocusInUse) return [];

        float frameSeconds = game.FrameSeconds;
        var device = ControllerManager.CurrentControllerType;
        var focus = NavigatableBase.currentElement.Alive;
        bool wasSelected = focus is { Selected: true };
        var book = BookInShelf.CurrentBookInShelf;
        var random = Rng.Source;
        float timeScale = Clock.Scale;
        Rng.Source = new(0);
        Clock.Scale = 0;
        game.FrameSeconds = FrameSeconds;

        // Another device would put back what the gamepad carries.
        bool isCarrying = device is RealControllerType.Joystick && IDraggableSource.isDragging;
        var clickable = isCarrying ? [] : FindClickable(game);

        ControllerManager.SetController(RealControllerType.Joystick);
        game.Play(2 * FrameSeconds);
        var walk = new FocusWalk(game, gamepad);
        if (focus is { IsNavigatableInParent: true }) walk.GoTo(new(focus, book));
        List<string> faults = [.. walk.FindFaults(clickable)];

        if (focus is { IsNavigatableInParent: true }) walk.GoTo(new(focus, book));
        else NavigatableBase.ResetSelection();
        ControllerManager.SetController(device);
        if (!wasSelected) focus?.Object.Dispatch<ISelectHandler>(static handler => handler.OnDeselect(null));
        Rng.Source = random;
        Clock.Scale = timeScale;
        game.FrameSeconds = frameSeconds;
        return faults;
    }

    static List<SceneObject> FindClickable(GameHost game)
    {
        ControllerManager.SetController(RealControllerType.KeyboardAndMouse);
        game.Play(2 * FrameSeconds);
        return ClickTargets.Find();
    }
}
