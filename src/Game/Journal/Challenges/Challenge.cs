using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that is one goal in the player's journal: what to do and where, how the progress is counted, and when the
/// challenge begins, pauses and earns its stamp. How far the player has come is saved in <see cref="ChallengeData"/>.
/// </summary>
public sealed partial class Challenge
    : Asset, IContentAtom, ISetupableAtom, INewable<Challenge>, ISpriteDataSource, ITooltip, ICrossValidatable
{
    const string LineBreak = "<br>";

    /// <summary>The only place at which progress counts, or null if it counts everywhere.</summary>
    public LocationTemplate? location;

    /// <summary>Counts the progress towards the goal.</summary>
    [RequiredInContent] public IChallengeProgressProvider challengeProgressProvider = new EmptyChallengeProgress();

    /// <summary>The name of the journal page on which the challenge stands, or "".</summary>
    [RequiredInContent, NameOf<JournalPageTemplate>] public string journalPageName = "";

    /// <summary>Activates the challenge when it comes true.</summary>
    public Conditional startCondition = (Condition)false;

    /// <summary>Locks the active challenge while it holds. Null if the challenge is never locked that way.</summary>
    public Conditional? lockCondition;

    /// <summary>Must hold before the completed challenge gets its stamp.</summary>
    [FormerName("fullyCompleteCondition")] public Conditional allowStampCollectionCondition = new();

    /// <summary>The properties by which displays choose the challenges that they show.</summary>
    public BoostableProperty[] tags = [];

    /// <summary>Whether the player is told of the challenge by pop-ups, notices and an icon.</summary>
    public bool displayable;

    public required LocalizedString title;

    /// <summary>The task in one line, with the tokens "$total" and "$progress".</summary>
    public LocalizedString shortTaskDescription = new();

    // The descriptions in each state, with the same tokens.
    public LocalizedString lockedText = "LockedChallenge";
    public LocalizedString activeText = "ActiveChallenge";
    public LocalizedString completedButNotCollectedText = "CompletedChallenge";
    [FormerName("onCompleteText")] public LocalizedString onStampCollectedText = "CollectedChallenge";

    /// <summary>The pictures of the challenge's tooltip before and after it is completed.</summary>
    public Picture? notCompletedSprite, completedSprite;

    /// <summary>The stamp that the journal shows once it is collected.</summary>
    [RequiredInContent] public Picture? completedStamp;

    /// <summary>How the challenge appears in the bar of running effects while its progress counts.</summary>
    public SpriteSourceData spriteData = new();

    /// <summary>Whether the progress is shown as a number, such as "2 / 5". A total of 1 never is.</summary>
    public bool showCounter = true;

    /// <summary>All challenges of the game, in load order.</summary>
    public static IEnumerable<Challenge> All => CMSManager.GetAtomsOfType<Challenge>();

    public Action? onNewnessChanged { get; set; }

    public bool IsActive => ChallengeData.Instance.activeChallenges.Contains(this);
    public bool IsLocked => ChallengeData.Instance.lockedChallenges.Contains(this);

    /// <summary>Whether the goal has been reached, with or without the stamp.</summary>
    public bool IsCompleted => ChallengeData.Instance.completedChallenges.Contains(this) || WasStampCollected;

    public bool WasStampCollected => ChallengeData.Instance.stampCollectedChallenges.Contains(this);

    /// <summary>Whether the player has not heard of the challenge yet.</summary>
    public bool IsHidden => !IsActive && !IsLocked && !IsCompleted;

    /// <summary>Whether the goal has been reached before the challenge began.</summary>
    public bool IsCompletableButNotActive => !IsActive && !IsCompleted && challengeProgressProvider.IsComplete();

    /// <summary>Whether the challenge's progress counts at the moment.</summary>
    public bool IsTesting { get; private set; }

    public int Progress => challengeProgressProvider.GetProgress();

    bool IContentAtom.IsAvailable => IsActive;

    /// <summary>Returns whether the challenge is in a state. One with its stamp is also completed.</summary>
    public bool IsState(State state) => state switch
    {
        State.Active => IsActive,
        State.Locked => IsLocked,
        State.Hidden => IsHidden,
        State.Completed => IsCompleted,
        State.StampCollected => WasStampCollected,
        _ => false,
    };

    public int GetTotal() => challengeProgressProvider.GetTotal();
    public float GetProgressAbsolute() => Progress;

    /// <summary>Returns the progress as a fraction of the total.</summary>
    /// <param name="clamped01">Whether the fraction is at most 1, also for a challenge that is overfulfilled.</param>
    public float GetProgressNormalized(bool clamped01)
    {
        float fraction = challengeProgressProvider.GetPercentileProgress();
        return clamped01 ? Math.Clamp(fraction, 0, 1) : fraction;
    }

    /// <summary>Returns the challenge's name in the current language.</summary>
    public string GetTitle() => title.GetFirstClean();

    public string GetShortTaskDescription() => Describe(shortTaskDescription);

    /// <summary>Returns the text for the challenge's state.</summary>
    public string GetStateText()
    {
        if (IsActive) return Describe(activeText);

        return IsCompleted ? GetCompletedDescriptionWithoutTitle() : Describe(lockedText);
    }

    /// <summary>Returns the text for the challenge's state, with the counter below it while it is active.</summary>
    public string GetDescriptionWithoutTitle() => IsActive ? GetTaskWithoutTitle() : GetStateText();

    /// <summary>Returns the challenge's task, with the counter below it if it shows one, whatever the state.</summary>
    public string GetTaskWithoutTitle() => ShowCounter() ? GetActiveDescriptionWithoutTitle() : Describe(activeText);

    /// <summary>Returns the text of the active challenge and the counter below it, whatever the state.</summary>
    public string GetActiveDescriptionWithoutTitle() => Describe(activeText) + LineBreak + GetCounterText();

    /// <summary>Returns the text of the completed challenge, whatever the state.</summary>
    public string GetCompletedDescriptionWithoutTitle() =>
        Describe(WasStampCollected ? onStampCollectedText : completedButNotCollectedText);

    public bool ShowCounter() => showCounter && GetTotal() > 1;

    /// <summary>Returns the progress as "2 / 5", or an empty text if the total is below 2.</summary>
    public string GetCounterText() => challengeProgressProvider.GetCounterText(IsCompleted);

    /// <summary>Returns the text for the challenge's state and, while it is active, what is to be done.</summary>
    public TooltipData GetTooltipData() => new(
        GetTitle(),
        IsActive ? GetShortTaskDescription() + LineBreak + GetDescriptionWithoutTitle() : GetDescriptionWithoutTitle());

    public Picture? GetSprite() => IsCompleted ? completedSprite : notCompletedSprite;
    public SpriteSourceData GetData() => displayable ? spriteData : SpriteSourceData.Hidden;

    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets)
    {
        if (assets.GetValueOrDefault(journalPageName) is JournalPageTemplate { ShowsChallenges: false })
            throw new ContentError($"'{journalPageName}' shows no challenges", $".{nameof(journalPageName)}");
    }

    string Describe(LocalizedString text) => text.With(challengeProgressProvider.GetPairs()).Resolve(0);

    /// <summary>The states of a challenge that content can ask for.</summary>
    public enum State { Active, Locked, Hidden, Completed, StampCollected }
}

/// <summary>A reference to the icon of a challenge.</summary>
public sealed class ChallengeSpriteDataSource : SpriteDataSourceReference
{
    public Challenge? challenge;

    public override ISpriteDataSource? Get() => challenge;
}
