using Framework;

namespace Game;

/// <summary>
/// A trigger that fires when what a progress provider counts is complete, and at once if it is already.
/// </summary>
public sealed class OnChallengeProgressTrigger : TriggerCondition
{
    public IChallengeProgressProvider _challengeProgressProvider = new CompletionCondition();
    public LocalizedString customDescription = "Empty";

    bool hasFiredAtSetup;

    public override string GetDescription() => customDescription.GetProperty();

    protected override void InternalSetup()
    {
        hasFiredAtSetup = _challengeProgressProvider.IsComplete();
        if (hasFiredAtSetup) Invoke();

        // Some providers report a goal that is reached already. That must not fire a second time.
        _challengeProgressProvider.Setup(static () => { }, InvokeOnce);
        hasFiredAtSetup = false;

        void InvokeOnce()
        {
            if (!hasFiredAtSetup) Invoke();
        }
    }

    protected override void InternalDisposing() => _challengeProgressProvider.Dispose();
}
