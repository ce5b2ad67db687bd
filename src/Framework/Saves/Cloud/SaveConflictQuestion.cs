using Engine;

namespace Framework;

/// <summary>The copy of a run that the player keeps, in the order of the question's buttons.</summary>
public enum ConflictChoice { UseLocal, UseCloud }

/// <summary>
/// The questions to a player whose runs differ between this machine and the cloud. Each waits for the answer, which
/// cannot be avoided.
/// </summary>
public static class SaveConflictQuestion
{
    /// <summary>
    /// Asks which of two different copies of a run the player wants to play, and suggests the one that was played
    /// longer.
    /// </summary>
    /// <param name="local">The copy on this machine.</param>
    /// <param name="cloud">The copy in the cloud.</param>
    public static async Task<ConflictChoice> ShowConflictDialogAsync(GameSave local, GameSave cloud)
    {
        var message = Compare("Save_File_Message_Format", local, cloud)
            .With("$Folder", Text.Verbatim(SaveArchive.RejectedPath));
        var suggestion = cloud.secondsPlayed > local.secondsPlayed ? ConflictChoice.UseCloud : ConflictChoice.UseLocal;
        return (ConflictChoice)await Ask(
            "Save_Conflict_Detected", message, (int)suggestion, "Use_Local_Save", "Use_Cloud_Save");
    }

    /// <summary>
    /// Tells the player that one of two different copies of a run needs a later version of the game, and that both stay
    /// until then.
    /// </summary>
    /// <inheritdoc cref="ShowConflictDialogAsync"/>
    public static Task AskToUpdateGame(GameSave local, GameSave cloud) =>
        Ask("Cloud_Run_Later_Title", Compare("Cloud_Run_Later", local, cloud), 0, "Close");

    /// <summary>Asks whether to keep a run that has left the cloud, and returns false if it is to be deleted.</summary>
    public static async Task<bool> AskToKeepRun(GameSave run)
    {
        var message = Text.Key("Cloud_Run_Gone")
            .With("$LocalDate", Text.DateWithYear(run.currentDate))
            .With("$LocalSecondsPlayed", Text.Plain(FormatPlaytime(run.secondsPlayed)));
        return await Ask("Cloud_Run_Gone_Title", message, 0, "Cloud_Keep_Run", "Delete") == 0;
    }

    /// <summary>
    /// Asks whether to upload all runs to a cloud from which everything has gone. The reason may be a drive that is not
    /// connected, so the suggestion is to play without the cloud.
    /// </summary>
    public static async Task<bool> AskToRefillCloud() =>
        await Ask("Cloud_Empty_Title", Text.Key("Cloud_Empty"), 0, "Cloud_Play_Without", "Cloud_Refill") == 1;

    /// <summary>Formats a playing time as hours, minutes and seconds, such as "1:2:5".</summary>
    public static string FormatPlaytime(int totalSeconds) =>
        $"{totalSeconds / 3600}:{totalSeconds % 3600 / 60}:{totalSeconds % 60}";

    /// <summary>Returns a message that describes two copies of a run as the main menu does.</summary>
    static LocalizedSentence Compare(string message, GameSave local, GameSave cloud) => Text.Key(message)
        .With("$LocalDate", Text.DateWithYear(local.currentDate))
        .With("$LocalSecondsPlayed", Text.Plain(FormatPlaytime(local.secondsPlayed)))
        .With("$CloudDate", Text.DateWithYear(cloud.currentDate))
        .With("$CloudSecondsPlayed", Text.Plain(FormatPlaytime(cloud.secondsPlayed)));

    static async Task<int> Ask(string title, Text message, int preselected, params string[] answers)
    {
        // At start-up the saves are read while the language is still loading.
        await new Until(static () => LocalizationManager.IsSetup);

        return await Alert.Ask(Text.Key(title), message, preselected, [.. answers.Select(static key => Text.Key(key))]);
    }
}
