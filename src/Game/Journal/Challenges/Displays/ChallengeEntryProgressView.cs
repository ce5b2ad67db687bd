using Engine;
using Framework;

namespace Game;

/// <summary>The line on a page of the journal that says how many of its challenges have their stamp.</summary>
public sealed class ChallengeEntryProgressView : NameText
{
    readonly Challenge[] challenges;
    bool completedAll;

    public ChallengeEntryProgressView(IEnumerable<Challenge> challenges)
    {
        this.challenges = [.. challenges];
        FontSize = 28;
        Colour = UIColours.SoftInk;
        WordWrap = false;
        Add(new ChallengesFollower(this));
    }

    /// <summary>Called when the last stamp has been collected, or the page opens with all of them.</summary>
    public Action? onCompletedAll { get; init; }

    /// <summary>Called when a stamp is missing again.</summary>
    public Action? onNotCompletedAll { get; init; }

    /// <summary>Counts the stamps anew.</summary>
    public void UpdateCalculation()
    {
        int completed = challenges.Count(static challenge => challenge.WasStampCollected);
        Text = Engine.Text.Key("Journal_Stamps").With("$Completed", completed).With("$Total", challenges.Length);

        bool isComplete = completed == challenges.Length;
        if (isComplete == completedAll) return;

        completedAll = isComplete;
        (isComplete ? onCompletedAll : onNotCompletedAll)?.Invoke();
    }

    /// <summary>Counts again whenever a challenge changes its state while the page is open.</summary>
    sealed class ChallengesFollower(ChallengeEntryProgressView view) : Component
    {
        protected override void OnEnabled()
        {
            foreach (var challenge in view.challenges) challenge.onStateUpdated += view.UpdateCalculation;
            view.UpdateCalculation();
        }

        protected override void OnDisabled()
        {
            foreach (var challenge in view.challenges) challenge.onStateUpdated -= view.UpdateCalculation;
        }
    }
}
