using Framework;

namespace Game;

/// <summary>
/// The window that shows a developer the mistakes in content in spite of which the game has started. It must be closed
/// before anything else can be done.
/// </summary>
public sealed class ContentMistakesPanel : DeveloperPanel
{
    public ContentMistakesPanel() : base("Mistakes in the content", width: 1500, isModal: true)
    {
        foreach (string line in ContentMistakes.Shorten(ContentMistakes.Found)) AddLabel(line);
        AddLabel("The game works around them, and saves no run until they are corrected.");
    }

    /// <summary>The start-up step that opens the window once the game has started, if there are mistakes.</summary>
    public static void OpenAfterStart()
    {
        if (ContentMistakes.Found.Count == 0) return;

        GameInitializerManaged.OnApplicationInitialized += static () => new ContentMistakesPanel().Open();
    }
}
