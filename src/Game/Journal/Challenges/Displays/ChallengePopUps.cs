using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of the pop-ups that tell the player about a challenge, in a card. They also turn the closed journal to
/// the challenge's page.
/// </summary>
public abstract class ChallengePopUpBase : PopUpDisplayBase<Challenge>
{
    const float FadeSeconds = 0.25f;

    readonly ChallengeFilter filter;
    readonly Conditional visibleIf;

    /// <param name="filter">The name of the asset that decides what is announced.</param>
    protected ChallengePopUpBase(string name, string filter, Text ribbon)
        : this(name, CMSManager.Get<ChallengeFilter>(filter), new ReceivedCard(ribbon)) { }

    ChallengePopUpBase(string name, ChallengeFilter filter, ReceivedCard card) : base(name, card)
    {
        this.filter = filter;
        visibleIf = filter.condition.CopyForHolder();
        Card = card;
        card.Button.OnSubmit = Confirm;
    }

    private protected ReceivedCard Card { get; }

    public override void Open()
    {
        visibleIf.Setup();
        visibleIf.onValueChanged += UpdateState;
        base.Open();
    }

    public override void Close()
    {
        visibleIf.Dispose();
        base.Close();
    }

    protected override void Dispose() => visibleIf.Dispose();

    protected override void ApplyElement(Challenge challenge)
    {
        if (!Active || IsLeavingSelf) this.FadeIn(FadeSeconds);
        if (challenge.journalPageName != "")
            UIManager.GetScreen<JournalUIManager>().SetCurrentPage(challenge.journalPageName);
        Card.Show(
            challenge.completedStamp, challenge.GetTitle(), challenge.GetShortTaskDescription(), GetText(challenge));
    }

    /// <summary>Returns what the card says below the challenge's title and task.</summary>
    protected abstract string GetText(Challenge challenge);

    /// <summary>Returns whether this kind of pop-up announces a challenge.</summary>
    protected bool IsElementAllowed(Challenge challenge) => filter.IsElementAllowed(challenge);

    /// <summary>Hides the pop-up while something else covers it, and takes it as read afterwards.</summary>
    void UpdateState(bool isVisible)
    {
        if (isVisible) PopUpDisplayManager.Confirm(this);
        else this.FadeOut(FadeSeconds);
    }
}

/// <summary>The pop-up that tells the player of a challenge which has begun, or reminds them of it.</summary>
public sealed class ChallengeStartedPopUp()
    : ChallengePopUpBase("ChallengeStarted", "popUps_ChallengeStarted", Text.Key("Notice_Challenge_New"))
{
    /// <summary>A tag with this in its name keeps a challenge from being announced again by itself.</summary>
    const string HideResumedTag = "HideResumedPopup";

    protected override void Setup() => Challenge.onChallengeActivated += QueueIf;

    protected override void Dispose()
    {
        Challenge.onChallengeActivated -= QueueIf;
        base.Dispose();
    }

    protected override void ApplyElement(Challenge challenge)
    {
        base.ApplyElement(challenge);
        Card.MarkAsUnearned();
    }

    protected override string GetText(Challenge challenge) => challenge.GetTaskWithoutTitle();  // it may be done by now

    static bool PingOnResume(Challenge challenge)
    {
        // A challenge that begins is announced before that is recorded.
        bool isFirstTime = !challenge.HasOccured(Challenge.OC_UNLOCKED);
        return isFirstTime || Announcements.IsOpeningAtOnce || !Array.Exists(challenge.tags, IsHidingTag);
    }

    static bool IsHidingTag(BoostableProperty tag) => tag.name.Contains(HideResumedTag, StringComparison.Ordinal);

    void QueueIf(Challenge challenge)
    {
        if (IsElementAllowed(challenge) && PingOnResume(challenge))
            Announcements.Add(this, challenge, mayInterruptTalk: false);
    }
}

/// <summary>The pop-up in which the stamp of a challenge comes down.</summary>
public sealed class ChallengeCompletedPopUp()
    : ChallengePopUpBase("ChallengeCompleted", "popUps_ChallengeCompleted", Text.Key("Notice_Challenge_Done"))
{
    protected override string Sound => "sound_ChallengeDone";

    protected override void Setup() => Challenge.onChallengeStampCollected += QueueIf;

    protected override void Dispose()
    {
        Challenge.onChallengeStampCollected -= QueueIf;
        base.Dispose();
    }

    protected override void ApplyElement(Challenge challenge)
    {
        base.ApplyElement(challenge);
        Card.StampDown();
    }

    protected override string GetText(Challenge challenge) => challenge.GetCompletedDescriptionWithoutTitle();

    void QueueIf(Challenge challenge)
    {
        if (IsElementAllowed(challenge)) Announcements.Add(this, challenge, mayInterruptTalk: true);
    }
}
