using Engine;

namespace Game;

/// <summary>The copy of a run that the player keeps, in the order of the question's buttons.</summary>
public enum ConflictChoice { UseLocal, UseCloud }

/// <summary>Asks the player which of two different copies of a run they want to play.</summary>
public static class SaveConflictQuestion
{
    /// <summary>Shows the question and waits for the answer, which cannot be avoided.</summary>
    /// <param name="localSeconds">The playing time of the copy on this machine.</param>
    /// <param name="cloudSeconds">The playing time of the copy in the cloud.</param>
    public static async Task<ConflictChoice> ShowConflictDialogAsync(int localSeconds, int cloudSeconds)
    {
        // At start-up the saves are read while the language is still loading.
        await new Until(static () => LocalizationManager.IsSetup);

        var message = Text.Key("Save_File_Message_Format").With(
            new StaticReplacementPair("$LocalSecondsPlayed", FormatPlaytime(localSeconds)),
            new StaticReplacementPair("$CloudSecondsPlayed", FormatPlaytime(cloudSeconds)));
        int answer = await Alert.Ask(
            Text.Key("Save_Conflict_Detected"), message, Text.Key("Use_Local_Save"), Text.Key("Use_Cloud_Save"));
        return (ConflictChoice)answer;
    }

    /// <summary>Formats a playing time as hours, minutes and seconds, such as "1:2:5".</summary>
    public static string FormatPlaytime(int totalSeconds) =>
        $"{totalSeconds / 3600}:{totalSeconds % 3600 / 60}:{totalSeconds % 60}";
}
