using Engine;
using Framework;

namespace Game;

/// <summary>
/// The persistent object that keeps the state of every challenge, as membership in its lists. A challenge in none of
/// them is hidden. Only <see cref="Challenge"/> changes the lists, because every change has to be announced.
/// </summary>
[Kind("Gameplay.Journal.ChallengeData")]
public sealed class ChallengeData : SaveableSingleton<ChallengeData>
{
    /// <summary>The active challenges, in the order in which they began.</summary>
    public LoadableList<Challenge> activeChallenges = new();

    public LoadableList<Challenge> lockedChallenges = new();

    /// <summary>The completed challenges, with or without their stamp.</summary>
    public LoadableList<Challenge> completedChallenges = new();

    [FormerName("fullyCompletedChallenges")] public LoadableList<Challenge> stampCollectedChallenges = new();

    /// <summary>Whole numbers that content keeps beside the states of the challenges, by their names.</summary>
    public Dictionary<string, int> challengeData = [];

    /// <summary>
    /// Whether active challenges begin to count again where they had left off, in a loaded run or its evening.
    /// </summary>
    public static bool IsResuming { get; private set; }

    /// <summary>Returns a number of <see cref="challengeData"/>, or 0 if it was never set.</summary>
    public int GetInt(string id) => challengeData.GetValueOrDefault(id);

    public void SetInt(string id, int value) => challengeData[id] = value;

    internal void SetActive(Challenge challenge) => Move(challenge, activeChallenges);
    internal void SetLocked(Challenge challenge) => Move(challenge, lockedChallenges);
    internal void SetCompleted(Challenge challenge) => Move(challenge, completedChallenges);

    internal void CollectStampFor(Challenge challenge)
    {
        Move(challenge, completedChallenges);
        stampCollectedChallenges.Add(challenge);
    }

    internal void ResetChallenge(Challenge challenge)
    {
        Move(challenge, null);
        stampCollectedChallenges.Remove(challenge);
    }

    protected override void OnPostLoad()
    {
        Location.OnArrived += StartChallengesAt;
        Location.OnLeaving += StopChallengesAt;

        // Not before the screens exist, as an announcement may open a pop-up and a stamp bring a reward.
        if (GameInitializerManaged.initializing) GameInitializerManaged.OnApplicationInitialized += Resume;
        else Resume();
    }

    protected override void OnPreDispose()
    {
        Location.OnArrived -= StartChallengesAt;
        Location.OnLeaving -= StopChallengesAt;
        GameInitializerManaged.OnApplicationInitialized -= Resume;
        foreach (var challenge in activeChallenges.Items.ToArray()) challenge.StopTesting();
    }

    /// <summary>
    /// Announces the challenges of the loaded run in their present state, and lets the active ones go on counting.
    /// </summary>
    void Resume()
    {
        StartEach([.. activeChallenges.Items], static challenge => challenge.Resume(), isResuming: true);

        LoadableList<Challenge>[] others = [stampCollectedChallenges, completedChallenges, lockedChallenges];
        foreach (var challenge in others.SelectMany(static list => list.Items).ToArray()) challenge.OnStateUpdated();
    }

    static void StartEach(Challenge[] challenges, Action<Challenge> start, bool isResuming)
    {
        IsResuming = isResuming;
        foreach (var challenge in challenges) Log.Guard(challenge, start);
        IsResuming = false;
    }

    /// <summary>Lets the progress of the active challenges of a place count.</summary>
    void StartChallengesAt(LocationTemplate location)
    {
        bool isEvening = Location.FirstPhase != default;
        StartEach(GetActiveChallengesAt(location), static challenge => challenge.StartTesting(), isResuming: isEvening);
    }

    void StopChallengesAt(LocationTemplate location)
    {
        foreach (var challenge in GetActiveChallengesAt(location)) challenge.StopTesting();
    }

    Challenge[] GetActiveChallengesAt(LocationTemplate location) =>
        [.. activeChallenges.Items.Where(challenge => challenge.location == location)];

    /// <summary>
    /// Takes a challenge out of the lists of the open and completed ones, and puts it into one of them.
    /// </summary>
    void Move(Challenge challenge, LoadableList<Challenge>? target)
    {
        LoadableList<Challenge>[] lists = [activeChallenges, lockedChallenges, completedChallenges];
        foreach (var list in lists)
        {
            if (list != target) list.Remove(challenge);
        }
        target?.Add(challenge);
    }
}
