using Engine;
using Framework;

namespace Game;

/// <summary>
/// A component that shows its object while a challenge is in a given state, also while the object is hidden. A further
/// condition is asked only when the challenge changes its state.
/// </summary>
public sealed class ChallengeListener : Component, IContentComponent
{
    public required ChallengeCondition challenge;
    public Conditional andCondition = new();

    /// <summary>Whether the component's own object is shown and hidden.</summary>
    public bool controlSelf = true;

    /// <summary>Raised at the start, and whenever the challenge changes, with its state or without.</summary>
    public event Action? onOn, onOff;

    protected override void OnCreated()
    {
        challenge.challenge.onStateUpdated += OnChallengeUpdated;
        OnChallengeUpdated();
    }

    protected override void OnDestroyed() => challenge.challenge.onStateUpdated -= OnChallengeUpdated;

    void OnChallengeUpdated()
    {
        bool isOn = challenge.Evaluate(Date.Today) && andCondition.Evaluate();
        if (controlSelf) Object.Active = isOn;
        (isOn ? onOn : onOff).InvokeSafely(this);
    }
}
