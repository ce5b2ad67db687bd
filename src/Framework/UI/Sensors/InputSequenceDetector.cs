using Engine;

namespace Framework;

/// <summary>Raises a callback when the player has pressed the buttons of some input actions in order.</summary>
public sealed class InputSequenceDetector : Component, IContentComponent
{
    /// <summary>The actions, in the order in which to press them.</summary>
    public PlayerAction[] sequence = [];

    public Action? onSequenceFinished;

    int _currentIndex;

    protected override void OnUpdate()
    {
        if (sequence.Length == 0 || InputPlayer.Instance is not { AnyWentDown: true } player) return;

        // The press that breaks a sequence is not the first of the next one.
        var expected = player[sequence[_currentIndex].Id];
        _currentIndex = expected.WentDown && !HasOtherButtonGoneDown(player, expected) ? _currentIndex + 1 : 0;
        if (_currentIndex < sequence.Length) return;

        _currentIndex = 0;
        Log.Message("[InputSequenceDetector] Input sequence entered successfully.");
        onSequenceFinished.InvokeSafely(this);
    }

    /// <summary>
    /// Returns whether an action went down in this frame that has no button in common with the expected one.
    /// </summary>
    static bool HasOtherButtonGoneDown(InputPlayer player, InputAction expected)
    {
        foreach (var action in player.Actions)
        {
            if (action.WentDown && !SharesButton(action, expected)) return true;
        }

        return false;
    }

    static bool SharesButton(InputAction action, InputAction other) => action.Bindings.Exists(binding =>
        other.Bindings.Exists(otherBinding =>
            (binding.Map.Controller, binding.Element) == (otherBinding.Map.Controller, otherBinding.Element)));
}
