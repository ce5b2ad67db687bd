using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Dialogue commands and functions about challenges. Questions about their texts and their progress ignore the case of
/// the name.
/// </summary>
public static class ChallengeCommands
{
    [DialogueFunction]
    public static bool IsChallengeActive([NameOf<Challenge>] string challengePath) =>
        FindChallenge(challengePath)?.IsActive == true;

    [DialogueFunction]
    public static bool IsChallengeCompleted([NameOf<Challenge>] string challengePath) =>
        FindChallenge(challengePath)?.IsCompleted == true;

    /// <summary>Returns whether the goal of a challenge has been reached before the challenge began.</summary>
    [DialogueFunction]
    public static bool IsChallengeCompletableButNotActive([NameOf<Challenge>] string challengePath) =>
        FindChallenge(challengePath)?.IsCompletableButNotActive == true;

    [DialogueFunction]
    public static bool IsChallengeStampCollected([NameOf<Challenge>] string challengePath) =>
        FindChallenge(challengePath)?.WasStampCollected == true;

    [DialogueFunction]
    public static bool IsChallengeLocked([NameOf<Challenge>] string challengePath) =>
        FindChallenge(challengePath)?.IsLocked == true;

    [DialogueFunction]
    public static string GetChallengeTitle([NameOf<Challenge>(IgnoresCase = true)] string challengePath) =>
        Describe(challengePath, static challenge => challenge.GetTitle());

    /// <summary>Returns what the journal says about a challenge in its present state.</summary>
    [DialogueFunction]
    public static string GetChallengeDescription([NameOf<Challenge>(IgnoresCase = true)] string challengePath) =>
        Describe(challengePath, static challenge => challenge.GetDescriptionWithoutTitle());

    [DialogueFunction]
    public static string GetChallengeShortTaskDescription(
        [NameOf<Challenge>(IgnoresCase = true)] string challengePath) =>
        Describe(challengePath, static challenge => challenge.GetShortTaskDescription());

    /// <summary>Returns the progress of a challenge as "2 / 5", or "" if the total is below 2.</summary>
    [DialogueFunction]
    public static string GetChallengeCounterText([NameOf<Challenge>(IgnoresCase = true)] string challengePath) =>
        Describe(challengePath, static challenge => challenge.GetCounterText());

    [DialogueFunction]
    public static int GetChallengeProgress([NameOf<Challenge>(IgnoresCase = true)] string challengePath) =>
        (int)Measure(challengePath, static challenge => challenge.Progress);

    [DialogueFunction]
    public static int GetChallengeTotal([NameOf<Challenge>(IgnoresCase = true)] string challengePath) =>
        (int)Measure(challengePath, static challenge => challenge.GetTotal());

    /// <summary>Returns the progress of a challenge as a fraction from 0 to 1.</summary>
    [DialogueFunction]
    public static float GetChallengeProgressNormalized([NameOf<Challenge>(IgnoresCase = true)] string challengePath) =>
        Measure(challengePath, static challenge => challenge.GetProgressNormalized(clamped01: true));

    /// <summary>Begins a challenge, and waits until the player has read of it.</summary>
    [DialogueCommand]
    public static IEnumerator AddChallenge([NameOf<Challenge>] string path)
    {
        if (!TryFindChallenge(path, out var challenge) || challenge.IsActive) yield break;

        Announcements.OpenAtOnce(challenge.SetActive);
        yield return PopUpDisplayManager.YieldCompleteQueue();
    }

    /// <summary>Stops an active challenge until it is begun again.</summary>
    [DialogueCommand]
    public static void LockChallenge([NameOf<Challenge>] string path)
    {
        if (TryFindChallenge(path, out var challenge) && challenge.IsActive) challenge.SetLocked();
    }

    /// <summary>Completes a challenge. If that earns its stamp, it waits until the player has seen it.</summary>
    [DialogueCommand]
    public static IEnumerator CompleteChallenge([NameOf<Challenge>] string path)
    {
        if (!TryFindChallenge(path, out var challenge)) yield break;

        challenge.SetCompleted();
        if (challenge.WasStampCollected) yield return PopUpDisplayManager.YieldCompleteQueue();
    }

    /// <summary>Gives the player the stamp of a challenge, and waits until they have seen it.</summary>
    [DialogueCommand]
    public static IEnumerator CollectChallengeStamp([NameOf<Challenge>] string path)
    {
        if (!TryFindChallenge(path, out var challenge) || challenge.WasStampCollected) yield break;

        challenge.SetStampCollected();
        yield return PopUpDisplayManager.YieldCompleteQueue();
    }

    /// <summary>Announces an active challenge once more, and waits until the player has read it.</summary>
    [DialogueCommand]
    public static IEnumerator RemindChallenge([NameOf<Challenge>] string path)
    {
        if (!TryFindChallenge(path, out var challenge) || !challenge.IsActive) yield break;

        Announcements.OpenAtOnce(challenge.PingOnChallengeActive);
        yield return PopUpDisplayManager.YieldCompleteQueue();
    }

    static Challenge? FindChallenge(string path) =>
        CMSManager.TryGetFirstByPath<Challenge>(path, out var challenge) ? challenge : null;

    static bool TryFindChallenge(string path, [NotNullWhen(true)] out Challenge? challenge) =>
        CMSManager.TryFindOrWarn("challenge at path", path, out challenge);

    static string Describe(string path, Func<Challenge, string> describe) =>
        CMSManager.TryFindIgnoringCase<Challenge>(path, out var challenge)
            ? describe(challenge)
            : $"{path} could not be found";

    static float Measure(string path, Func<Challenge, float> measure)
    {
        if (CMSManager.TryFindIgnoringCase<Challenge>(path, out var challenge)) return measure(challenge);

        Log.Warning($"Challenge {path} not found");
        return 0;
    }
}
