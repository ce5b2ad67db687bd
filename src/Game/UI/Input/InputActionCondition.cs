using Engine;

namespace Game;

/// <summary>
/// A condition that holds in the frames in which the player performs an input action. It reports when the action
/// begins; unless told to report the end too, a holder keeps the answer "true" until something else makes it evaluate
/// again.
/// </summary>
public sealed class InputActionCondition : Condition
{
    public required PlayerAction action;
    public InputEventType inputActionEventType = InputEventType.ButtonJustPressed;

    /// <summary>Whether the end of the input action is reported as a change too.</summary>
    public bool repollIfTrue;

    bool wasTriggered;

    protected override IEnumerable<IUpdatable> Sources => [ChangeSource.EveryUpdate.When(PollAction)];

    bool IsTriggered => InputPlayer.Instance?[action.Id].IsTriggered(inputActionEventType) == true;

    protected override bool EvaluateNonNegated(Date date) => IsTriggered;

    /// <summary>Reads the input action for this frame and returns whether there is a change to report.</summary>
    bool PollAction()
    {
        if (wasTriggered == IsTriggered) return false;

        wasTriggered = !wasTriggered;
        return wasTriggered || repollIfTrue;
    }
}
