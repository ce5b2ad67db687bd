using Engine;

namespace Framework;

/// <summary>
/// A condition that holds in the frames in which the player performs an input action. It notifies its watchers when
/// the action begins; unless told to report the end too, a watcher keeps its cached "true" until something else makes
/// it evaluate again.
/// </summary>
public sealed class InputActionCondition : Condition
{
    public required PlayerAction action;
    public InputEventType inputActionEventType = InputEventType.ButtonJustPressed;

    /// <summary>
    /// Whether a condition on an input action also notifies its watchers when the action ends, not only when it
    /// begins.
    /// </summary>
    public bool repollIfTrue;

    bool wasTriggered;

    protected override IEnumerable<IUpdatable> Sources => [ChangeSource.EveryUpdate.When(PollAction)];

    bool IsTriggered => InputPlayer.Instance?[action.Id].IsTriggered(inputActionEventType) == true;

    protected override bool EvaluateNonNegated(Date date) => IsTriggered;

    /// <summary>
    /// Polls the input action that a condition watches, and returns whether the condition's watchers must be notified
    /// in this frame.
    /// </summary>
    bool PollAction()
    {
        if (wasTriggered == IsTriggered) return false;

        wasTriggered = !wasTriggered;
        return wasTriggered || repollIfTrue;
    }
}
