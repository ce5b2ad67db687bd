using Engine;
using Framework;

namespace Game;

/// <summary>
/// The tools with which translators check texts, only in builds with tools for developers: reports of mistakes, and the
/// windows that show every text in place. The windows come into being with the text debug mode.
/// </summary>
static class TextChecks
{
    /// <summary>
    /// The start-up step that reports mistakes in the translations, and then waits for the text debug mode.
    /// </summary>
    public static void Setup()
    {
        if (!BuildOptions.EnableDebugUI.IsActive()) return;

        Report(FindMistakes());
        LocaLanguageDebugHotkeys.Setup();
        LocaDebugShowAllGameplayEffects.Setup();
        LocalizationManager.OnDebugModeEnabled += CreateWindows;

        SettingID.DebugLocalizationPreview.Subscribe(FollowSetting);
        FollowSetting();
    }

    /// <summary>
    /// Reads the dialogue scripts again, and reports the mistakes in them and in the translations. With a syntax error
    /// in a script, the old ones stay.
    /// </summary>
    public static async Task ReloadDialogues()
    {
        try
        {
            await DialogueScripts.ReloadAsync();
            var names = CMSManager.AreAtomsLoaded ? ContentCheck.FindInDialogues(DialogueScripts.Project) : [];
            Report(names.Concat(FindMistakes()));
        }
        catch (Exception error)
        {
            Report(error.Message.Split('\n').Select(static line => new ContentError(line)));
        }
    }

    /// <summary>
    /// Returns and logs the mistakes in text files that show without any other content. Players' games look for none.
    /// </summary>
    public static IEnumerable<string> FindInFiles()
    {
        if (!BuildOptions.EnableDebugUI.IsActive()) return [];

        try
        {
            string[] messages = [.. TextFileCheck.FindInLines().Select(static mistake => mistake.Message)];
            foreach (string message in messages) Log.Error($"[Content] {message}");
            return messages;
        }
        catch (ContentError error)
        {
            return [error.Message];             // a file that cannot be read at all
        }
    }

    static IEnumerable<ContentError> FindMistakes() =>
        TextFileCheck.FindMistakes().Concat(TranslationCheck.FindMistakes());

    static void Report(IEnumerable<ContentError> mistakes)
    {
        string[] messages = [.. mistakes.Select(static mistake => mistake.Message)];
        foreach (string message in messages) Log.Error($"[Content] {message}");
        ContentMistakesPanel.Show(messages, "The game goes on as well as it can.");
    }

    static void FollowSetting()
    {
        if (SettingID.DebugLocalizationPreview.GetValue(false)) LocalizationManager.EnableDebugMode();
    }

    static void CreateWindows()
    {
        LocalizationManager.OnDebugModeEnabled -= CreateWindows;
        UIManager.DeveloperPanels.Add(new LocaDebugEnabler());

        var offers = new LocaDebugPurchasablePanel();
        foreach (var shop in World.GetAll<PurchaseSlot>().Select(static slot => slot.Parent!).Distinct())
            shop.Add(new PanelOpener(offers));

        UIManager.GetScreen<NewspaperUIManager>().Add(new PanelOpener(new NewspaperArticlePanel()));
        UIManager.GetScreen<RecommendationScreen>().Add(new PanelOpener(new LocaDebugRecommendationBookPanel()));
    }

    /// <summary>Shows a window for as long as its own object, such as a screen, is active.</summary>
    sealed class PanelOpener(DeveloperPanel panel) : Component
    {
        protected override void OnEnabled() => panel.Open();
        protected override void OnDisabled() => panel.Close();
    }
}
