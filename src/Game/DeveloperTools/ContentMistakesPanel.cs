using Framework;

namespace Game;

/// <summary>
/// A window that shows a developer mistakes in content with which the game can go on. It must be closed before anything
/// else can be done.
/// </summary>
public sealed class ContentMistakesPanel : DeveloperPanel
{
    static readonly List<(IReadOnlyCollection<string> Mistakes, string Consequence)> reports = [];

    ContentMistakesPanel() : base("Mistakes in the content", width: 1500, isModal: true)
    {
        foreach (var (mistakes, consequence) in reports)
        {
            foreach (string line in ContentMistakes.Shorten(mistakes)) AddLabel(line);
            AddLabel(consequence);
        }
    }

    /// <summary>The start-up step that shows the mistakes in spite of which the game has started.</summary>
    public static void ShowTolerated() =>
        Show(ContentMistakes.Found, "The game works around them, and saves no run until they are corrected.");

    /// <summary>Shows mistakes, if there are any, as soon as the game has started.</summary>
    /// <param name="consequence">What they mean for the running game.</param>
    public static void Show(IReadOnlyCollection<string> mistakes, string consequence)
    {
        if (mistakes.Count == 0) return;

        reports.Add((mistakes, consequence));
        if (GameInitializerManaged.initialized) OpenForReports();
        else if (reports.Count == 1) GameInitializerManaged.OnApplicationInitialized += OpenForReports;
    }

    static void OpenForReports()
    {
        GameInitializerManaged.OnApplicationInitialized -= OpenForReports;
        new ContentMistakesPanel().Open();
        reports.Clear();
    }
}
