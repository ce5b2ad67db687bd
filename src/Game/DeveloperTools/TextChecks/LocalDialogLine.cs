using Engine;
using Framework;

namespace Game;

/// <summary>A line that a character speaks over their head, in the language in which it was looked up.</summary>
public sealed class LocalDialogLine(LocalizedLine line)
{
    public string lineID => line.Id;

    /// <summary>The line's text without the speaker's name.</summary>
    public string text => line.Text;

    public LocalizedLine LocalizedLine => line;

    /// <summary>
    /// Returns all lines of the dialogue scripts that are spoken over a character's head, the longest first.
    /// </summary>
    public static IEnumerable<LocalDialogLine> CollectAll() =>
        TestLines.Project.NodeNames
            .SelectMany(TestLines.Project.GetLineIds)
            .Select(TestLines.GetLocalizedLine)
            .Where(TestLines.IsLocal)
            .Select(static line => new LocalDialogLine(line))
            .OrderByDescending(static line => line.text.Length);

    /// <summary>Shows the line in the window for such lines. Logs a warning if the game has not started.</summary>
    public void PlayInTestDialogBubble()
    {
        if (GameInitializerManaged.initialized) World.Get<LocaDebugLocalDialogWindow>()?.RunLine(this);
        else Log.Warning("Please start the game to test bubblés!");
    }
}
