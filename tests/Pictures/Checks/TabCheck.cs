using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Turns through the tabs of the furnishing screen with the focus in the wagon. It has to come along to the cards, or
/// else the next press is for something beside them.
/// </summary>
sealed class TabCheck : IScreenCheck
{
    const float SettlingSeconds = 0.3f;

    public IEnumerable<string> FindFaults(GameHost game, SimulatedGamepad gamepad)
    {
        var focus = NavigatableBase.currentElement.Alive;
        bool isInWagon = focus is { Selected: true } && focus.Object.Get<DragTarget>() is not null;
        if (!isInWagon || IDraggableSource.isDragging || !ControllerManager.IsGamePad) yield break;

        // Once around, so that the screen is the same afterwards.
        foreach (var _ in World.GetAll<AttributeFilterToggle>(activeOnly: true))
        {
            focus!.SetSelected();
            game.Press(gamepad, GamepadElement.RightShoulder).Play(SettlingSeconds);
            if (NavigatableBase.currentElement != focus) continue;

            var tab = World.GetAll<AttributeFilterToggle>(activeOnly: true).Find(static tab => tab.IsOn());
            yield return $"the focus stays in the wagon when the tab changes to {tab?.Name}";
        }

        focus!.SetSelected();
        game.Play(SettlingSeconds);
    }
}
