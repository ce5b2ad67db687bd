using System.Text.RegularExpressions;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The window that shows the longest lines of the dialogue box in the current language, one after another, so that a
/// translator sees whether they fit. Lines over heads have a window of their own.
/// </summary>
public sealed partial class LocaDebugLongestLinePlayer : DeveloperPanel
{
    static readonly int[] counts = [10, 25, 50, 100];

    readonly DropDown dropdown, countDropdown;
    LocalizedLine[] longestLines = [];

    public LocaDebugLongestLinePlayer() : base("Longest lines")
    {
        Window.Anchor = Anchors.TopRight;
        countDropdown = AddDropDown("Number", counts.Select(static count => $"{count}"), _ => CalculateLongestLines());
        dropdown = AddDropDown("Line", [], static _ => { });
        AddButtons(("Previous", PlayPrevious), ("Show", PlayCurrentlySelected), ("Next", PlayNext));
        AddButtons(("Show the longest, with its tags", PlayLongestLine));
    }

    /// <summary>
    /// Returns the longest lines that the current language has, by the number of letters that the player sees.
    /// </summary>
    public static IEnumerable<LocalizedLine> FindLongestLines(int count) =>
        GetLines()
            .Where(static line => LineProvider.IsScriptLanguage || LocalizationManager.HasKey(line.Id))
            .OrderByDescending(static line => TagPattern().Replace(line.Text, "").Length)
            .Take(count);

    /// <summary>Shows the line whose text is the longest, counting its rich text tags and untranslated lines.</summary>
    public static void PlayLongestLine()
    {
        if (GetLines().MaxBy(static line => line.Text.Length) is { } longest) TestLines.Show(longest);
    }

    public void PlayCurrentlySelected()
    {
        if (longestLines.Length > 0) TestLines.Show(longestLines[dropdown.Value]);
    }

    public void PlayNext() => Step(1);
    public void PlayPrevious() => Step(-1);

    protected override void OnShown()
    {
        CalculateLongestLines();
        LocalizationManager.onLanguageChanged += CalculateLongestLines;
    }

    protected override void OnHidden() => LocalizationManager.onLanguageChanged -= CalculateLongestLines;

    /// <summary>Returns the nodes of all dialogues and splices that the player sees in the dialogue box.</summary>
    static IEnumerable<string> GetRelevantNodeNames()
    {
        IEnumerable<DialogSnippetBase> snippets =
        [
            .. CMSManager.GetAtomsOfType<DialogSnippet>(),
            .. CMSManager.GetAtomsOfType<PreSpliceDialogSnippet>(),
            .. CMSManager.GetAtomsOfType<ShortSpliceDialogSnippet>(),
            .. CMSManager.GetAtomsOfType<PostSpliceDialogSnippet>(),
        ];
        return snippets
            .Where(static snippet => (snippet.layer & TestLines.thisLayer) != 0)
            .Select(static snippet => snippet.nodeName)
            .Where(TestLines.Project.HasNode);
    }

    static IEnumerable<LocalizedLine> GetLines() =>
        GetRelevantNodeNames()
            .SelectMany(TestLines.Project.GetLineIds)
            .Select(TestLines.GetLocalizedLine)
            .Where(static line => !line.IsLocal());

    [GeneratedRegex("<.*?>")]
    private static partial Regex TagPattern();

    void CalculateLongestLines()
    {
        longestLines = [.. FindLongestLines(counts[countDropdown.Value])];
        dropdown.Options = ToTexts(longestLines.Select(static line => line.Id));
    }

    void Step(int direction)
    {
        dropdown.Step(direction, notify: false);
        PlayCurrentlySelected();
    }
}
