using Engine;
using Framework;

namespace Game;

// The ways from one state to the next. Each does nothing if the challenge is there already, so conditions, effects and
// dialogues can ask for the same change without harm.
public sealed partial class Challenge
{
    public const string OC_UNLOCKED = "Unlocked", OC_PROGRESSED = "Progressed", OC_COMPLETED = "Completed";
    public const string OC_STAMP_COLLECTED = "Stamp_Collected", OC_LOCKED = "Locked";

    /// <summary>
    /// Raised when a challenge has become active, and again to remind the player of it, as after the run was loaded.
    /// </summary>
    public static event Action<Challenge>? onChallengeActivated;

    /// <summary>
    /// Raised before the other events at every change of a challenge's state, but not of its progress.
    /// </summary>
    public static event Action<Challenge>? onChallengeUpdated;

    public static event Action<Challenge>? onChallengeCompleted;
    public static event Action<Challenge>? onChallengeStampCollected;

    /// <summary>Raised when the progress of a challenge begins to count, or ceases to.</summary>
    public static event Action<Challenge>? onChallengeStartedTesting, onChallengeStoppedTesting;

    /// <summary>Raised when the challenge has changed its state.</summary>
    public event Action? onStateUpdated;

    /// <summary>Raised when the challenge's progress may have changed.</summary>
    public event Action? onValueUpdated;

    /// <summary>Raised when the challenge has entered the state of that name.</summary>
    public event Action? onActivated, onLocked, onCompleted, onStampCollected;

    /// <summary>Begins the challenge, also one that was locked, and announces it.</summary>
    public void SetActive()
    {
        if (IsActive || IsCompleted) return;

        ChallengeData.Instance.SetActive(this);
        PingOnChallengeActive();
        StartTestingIfPossible();
        Newable<Challenge>.Instance.Add(this);
        this.SetOccured(OC_UNLOCKED);
    }

    /// <summary>Stops the challenge until it is activated again. Its progress is kept.</summary>
    public void SetLocked()
    {
        if (IsLocked || IsCompleted) return;

        Log.Message($"Locking {name}");
        StopTesting();
        ChallengeData.Instance.SetLocked(this);
        OnStateUpdated();
        onLocked.InvokeSafely(this);
        this.SetOccured(OC_LOCKED);
    }

    /// <summary>Completes the challenge, and collects its stamp if that is allowed already.</summary>
    public void SetCompleted()
    {
        if (IsCompleted) return;

        StopTesting();
        ChallengeData.Instance.SetCompleted(this);
        OnStateUpdated();
        onChallengeCompleted.InvokeSafely(this, this);
        onCompleted.InvokeSafely(this);
        this.SetOccured(OC_COMPLETED);
        if (allowStampCollectionCondition.Evaluate()) SetStampCollected();
    }

    /// <summary>
    /// Gives the stamp of the challenge to the player. This is the only place that does. A challenge that is still open
    /// is completed first.
    /// </summary>
    public void SetStampCollected()
    {
        SetCompleted();
        if (WasStampCollected) return;

        var announceRewards = Announcements.HoldBack(() => this.SetOccured(OC_STAMP_COLLECTED));
        ChallengeData.Instance.CollectStampFor(this);
        DayData.Today.ChallengesCompleted.Add(this);
        OnStateUpdated();
        onChallengeStampCollected.InvokeSafely(this, this);
        onStampCollected.InvokeSafely(this);
        announceRewards();
        Newable<Challenge>.Instance.Add(this);
    }

    public void CollectStampIfCompleted()
    {
        if (IsCompleted) SetStampCollected();
    }

    /// <summary>
    /// Hides the challenge again, as if the player had never heard of it. Counters keep their values.
    /// </summary>
    public void ResetProgress()
    {
        StopTesting();
        ChallengeData.Instance.ResetChallenge(this);
        foreach (string action in (string[])[OC_UNLOCKED, OC_PROGRESSED, OC_COMPLETED, OC_STAMP_COLLECTED, OC_LOCKED])
            this.ResetOccured(action);

        OnStateUpdated();
    }

    /// <summary>Announces the active challenge once more.</summary>
    public void PingOnChallengeActive()
    {
        OnStateUpdated();
        onActivated.InvokeSafely(this);
        onChallengeActivated.InvokeSafely(this, this);
    }

    /// <summary>Lets progress count, wherever the shop is. Returns false if it counts already.</summary>
    public bool StartTesting()
    {
        if (IsTesting) return false;

        IsTesting = true;
        challengeProgressProvider.Setup(OnValueUpdated, SetCompleted);
        if (!IsTesting)
        {
            // Completed and disposed during its own set-up, which may have gone on subscribing afterwards.
            challengeProgressProvider.Dispose();
            return true;
        }

        onChallengeStartedTesting.InvokeSafely(this, this);
        OnValueUpdated();
        if (challengeProgressProvider.IsComplete()) SetCompleted();
        return true;
    }

    public void StopTesting()
    {
        if (!IsTesting) return;

        IsTesting = false;
        challengeProgressProvider.Dispose();
        onChallengeStoppedTesting.InvokeSafely(this, this);
    }

    /// <summary>Writes the progress into the game's log.</summary>
    public void LogProgress()
    {
        string counter = challengeProgressProvider.GetCounterText(completed: false);
        Log.Message($"{name} Progress: {counter} Ready to complete: {challengeProgressProvider.IsComplete()}");
    }

    /// <summary>
    /// Begins to follow the game, once it has started: whatever a stamp earns must be able to arrive.
    /// </summary>
    public void Setup()
    {
        if (GameInitializerManaged.initializing) GameInitializerManaged.OnApplicationInitialized += Begin;
        else Begin();
    }

    /// <summary>Announces the active challenge of a loaded run, and lets its progress go on counting.</summary>
    internal void Resume()
    {
        PingOnChallengeActive();
        StartTestingIfPossible();
    }

    internal void OnStateUpdated()
    {
        onChallengeUpdated.InvokeSafely(this, this);
        onStateUpdated.InvokeSafely(this);
    }

    /// <summary>Lets progress count now, unless it counts only at a place where the shop is not open.</summary>
    void StartTestingIfPossible()
    {
        if (location is null || location == Location.Template) StartTesting();
    }

    void Begin()
    {
        startCondition.Setup(AdjustActiveState);
        lockCondition?.Setup(AdjustLockedState);
        allowStampCollectionCondition.Setup(CollectStampIfAllowed);
    }

    void AdjustActiveState(bool shouldBeActive)
    {
        if (!shouldBeActive || IsActive || IsLocked) return;

        SetActive();
        AdjustLockedState(lockCondition?.Evaluate() ?? false);
    }

    void AdjustLockedState(bool shouldBeLocked)
    {
        if (IsActive && shouldBeLocked) SetLocked();
        else if (IsLocked && !shouldBeLocked) SetActive();
    }

    void CollectStampIfAllowed(bool isAllowed)
    {
        if (isAllowed) CollectStampIfCompleted();
    }

    /// <summary>Announces progress, and records it if it differs from the last.</summary>
    void OnValueUpdated()
    {
        onValueUpdated.InvokeSafely(this);

        string previousValueKey = $"{name}_PreviousValue";
        int progress = Progress;
        if (GameState.GetInt(previousValueKey) == progress) return;

        GameState.SetInt(previousValueKey, progress);
        this.SetOccured(OC_PROGRESSED);
    }
}
