using Engine;
using Framework;
using Game.Tests;

namespace Soak;

/// <summary>
/// A methodical way out of alerts, windows and conversations with one device: by the cancel button, and by everything
/// that can be pressed there, beginning with what looks like the way out.
/// </summary>
sealed class WayOut(GameHost game, Diary diary)
{
    const float WaitSeconds = 0.5f;
    const int UselessTries = 3;             // for which a cancel button that does nothing counts

    static readonly string[] exits = ["close", "Back", "Cancel", "Continue", "Escape_Continue"];

    readonly Dictionary<string, int> tries = [];

    /// <summary>Makes the next try on what is in front. Returns false if nothing covers the screen.</summary>
    public bool TryLeave(Player hands)
    {
        if (Alert.IsOpen) AnswerAlert(hands);
        else if (ModalStack.Top is { } window) Leave((UIObject)window.Object, hands);
        else return false;
        return true;
    }

    static bool IsInside(SceneObject? target, SceneObject window) =>
        target is not null && (target == window || IsInside(target.Parent, window));

    /// <summary>Presses the last button of an alert, which is the first one for a player without a pointer.</summary>
    void AnswerAlert(Player hands)
    {
        var button = World.GetAll<Button>(activeOnly: true).Last(static button => !ModalStack.IsBlocked(button));
        if (hands is PointerPlayer) hands.Press(button);
        else hands.Submit();
        game.Play(WaitSeconds);
    }

    void Leave(UIObject window, Player hands)
    {
        bool hasPointer = hands is PointerPlayer;
        UIObject[] ways =
        [
            .. from element in NavigatableBase.CurrentlyAvailable
               where element.IsOnScreen

               // Some buttons wait for a pointer to be used.
               where hasPointer || element.IsNavigatableInParent
               let target = element.Object as UIObject
               where target is not null && IsInside(target, window)
               orderby exits.Contains(target.Name) || target is TextButton { IsPrimary: true } descending
               select target,
        ];
        var way = ways.MinBy(way => CountTries(way));
        bool isCancelling = !hasPointer && (way is null || CountTries(window) <= CountTries(way));
        if (isCancelling)
        {
            diary.Remember($"cancels {window.Name}");
            hands.Cancel();
        }
        else if (way is not null)
        {
            diary.Remember($"presses {way.Name} in {window.Name}");
            tries[way.Name] = CountTries(way) + 1;
            hands.Press(way);
        }

        game.Play(WaitSeconds);
        bool isStillOpen = ModalStack.Top?.Object == window;
        if (isCancelling) tries[window.Name] = CountTries(window) + (isStillOpen ? UselessTries : 1);
    }

    int CountTries(UIObject target) => tries.GetValueOrDefault(target.Name);
}
