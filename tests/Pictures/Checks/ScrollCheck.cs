/*
 * Tries the right stick on each vertical list that is longer than its view, is not blocked by a
 * modal and holds no element that the D-pad reached. A list that stays still is a fault.
 */
using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Finds lists whose hidden part a gamepad cannot show: neither by the focus nor with the stick.</summary>
static class ScrollCheck
{
    /// <param name="reached">What the D-pad can reach.</param>
    public static IEnumerable<string> FindFaults(
        GameHost game, SimulatedGamepad gamepad, IReadOnlySet<NavigatableElement> reached)
    {
        foreach (var list in World.GetAll<ScrollView>(activeOnly: true))
        {
            bool isLonger = list.IsVertical && list.Content.Height > list.Height + 1;
            bool followsFocus = reached.Any(element => element.Object.GetInParents<ScrollView>() == list);
            if (!isLonger || followsFocus || ModalStack.IsBlocked(list)) continue;

            if (!FollowsStick(game, gamepad, list)) yield return "a gamepad cannot show the end of a list";
        }
    }

    static bool FollowsStick(GameHost game, SimulatedGamepad gamepad, ScrollView list)
    {
        var position = list.NormalizedPosition;
        // Pushes towards the farther end, since a list already at one end could not move that way:
        // a position of 0.8 gives -1, and 0.2 gives 1.
        gamepad.SetAxis(GamepadElement.RightStickY, position.Y > 0.5f ? -1 : 1);
        game.Play(3 * game.FrameSeconds);
        gamepad.SetAxis(GamepadElement.RightStickY, 0);
        game.Play(3 * game.FrameSeconds);

        bool hasMoved = list.NormalizedPosition != position;
        // Restores the position, so that the trial leaves the list where it was.
        list.NormalizedPosition = position;
        return hasMoved;
    }
}
