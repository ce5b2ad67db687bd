namespace Damage;

/// <summary>How a trial ended. The first two are what the game promises; all others are harm.</summary>
enum Outcome
{
    /// <summary>Nothing was lost, and the player was not bothered.</summary>
    Unnoticed,

    /// <summary>The player was told about the problem, and all files were kept.</summary>
    PlayerTold,

    /// <summary>The process died, or an exception went unhandled.</summary>
    Crash,

    /// <summary>
    /// The game did not reach its first scene, could not save on a working disk afterwards, or still warned after that.
    /// </summary>
    BlockedStart,

    /// <summary>
    /// Something was lost or changed, or a failure passed as a success, without a word to the player.
    /// </summary>
    SilentLoss,

    /// <summary>An intact copy was there, but something else was played.</summary>
    GoodCopyIgnored,

    /// <summary>A file that the game had no right to replace is gone.</summary>
    GoodCopyOverwritten,
}

/// <summary>One attack on the player's files, followed by a check of what the game makes of it.</summary>
interface ITrial
{
    string Description { get; }

    /// <summary>Runs the trial in an empty data folder.</summary>
    Outcome Run(string folder);
}

/// <summary>Ends a trial early with a harmful outcome.</summary>
sealed class HarmException(Outcome outcome, string message) : Exception(message)
{
    public Outcome Outcome => outcome;

    public static void ThrowIf(bool isHarmed, Outcome outcome, string message)
    {
        if (isHarmed) throw new HarmException(outcome, message);
    }
}
