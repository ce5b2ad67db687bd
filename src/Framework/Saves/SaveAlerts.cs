using Engine;

namespace Framework;

/// <summary>
/// Shows the alerts about problems with the player's files. The token "$Folder" in a message stands for the saves
/// folder.
/// </summary>
public static class SaveAlerts
{
    /// <summary>Shows an error message with buttons, and returns the index of the one that was pressed.</summary>
    public static Task<int> Ask(LocalizedText message, params Text[] buttons)
    {
        UISounds.Play("sound_Denied");
        var folder = Text.Verbatim(Path.Combine(DataFolder.Path, GameSave.SaveDirectory));
        return Alert.Ask(Text.Key("Error_Title"), message.With("$Folder", folder), buttons);
    }

    /// <summary>Shows an error message that the player can only close.</summary>
    public static void Show(LocalizedText message) => Ask(message, Text.Key("Close"));

    /// <summary>Shows an error message once start-up has finished; until then no language may be loaded.</summary>
    public static void ShowAfterStart(LocalizedText message) =>
        GameInitializerManaged.OnApplicationInitialized += () => Show(message);
}
