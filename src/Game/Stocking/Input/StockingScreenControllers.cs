using Engine;
using Framework;
using static Framework.InputActionIds;

namespace Game;

/// <summary>Base class of the components that select the stocking screen's genre by buttons of one device.</summary>
/// <param name="commands">What each input action does when it is pressed.</param>
public abstract class StockingScreenController(RealControllerType device, Dictionary<int, Action> commands)
    : DeviceSpecificController(device)
{
    // Late, so that the first press of a device, which enables its controller during the update, counts too.
    protected override void OnLateUpdate()
    {
        foreach (var (action, command) in commands)
        {
            if (InputPlayer.Instance![action].WentDown && ModalStack.AcceptsInput(Object)) command();
        }
    }
}

/// <summary>Steps through the genres of the stocking screen with the gamepad.</summary>
public sealed class StockingScreenControllerJoystick() : StockingScreenController(RealControllerType.Joystick, new()
{
    [NextGenre] = StockingScreen.NextGenre,
    [PrevGenre] = StockingScreen.PrevGenre,
});

/// <summary>Steps through the genres of the stocking screen with the keyboard, which also has a key for each.</summary>
public sealed class StockingScreenControllerMouseKeyboard()
    : StockingScreenController(RealControllerType.KeyboardAndMouse, new()
    {
        [NextGenre] = StockingScreen.NextGenre,
        [PrevGenre] = StockingScreen.PrevGenre,
        [SelectCrime] = static () => StockingScreen.SetGenre(Genre.Crime),
        [SelectDrama] = static () => StockingScreen.SetGenre(Genre.Drama),
        [SelectFactual] = static () => StockingScreen.SetGenre(Genre.Fact),
        [SelectFantasy] = static () => StockingScreen.SetGenre(Genre.Fantasy),
        [SelectClassic] = static () => StockingScreen.SetGenre(Genre.Classic),
        [SelectKids] = static () => StockingScreen.SetGenre(Genre.Kids),
        [SelectTravel] = static () => StockingScreen.SetGenre(Genre.Travel),
    });
