using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Notes which dialogues of the story a game has played, which of their nodes were reached, and what was said although
/// it was not true.
/// </summary>
public sealed class StoryDiary
{
    static readonly string[] speakers =
    [
        "Isolde_", "Tobias_", "Pim_", "Odile_", "Ada_", "Barnaby_", "Wagon_", "Bandstand_", "Goose_", "Snowman_",
    ];

    // Within each list, no scene may come before an earlier one.
    static readonly string[][] chapters =
    [
        ["Isolde_Open", "Isolde_Handover", "Isolde_Stock", "Isolde_Ask", "Isolde_Buy", "Isolde_Travel", "Isolde_Place",
            "Isolde_Ferry", "Isolde_Return", "Isolde_Case", "Tobias_Cat", "Isolde_Purser", "Isolde_Unfold",
            "Pim_ThirtyTwo", "Isolde_Sign"],
        ["Tobias_Butler", "Tobias_Glue", "Tobias_Eighty", "Tobias_OneKey", "Tobias_Cat", "Tobias_EightyOne"],
        ["Pim_Hop", "Pim_UpsideDown", "Pim_Fountain", "Pim_Sign", "Isolde_Case", "Pim_ThirtyTwo", "Pim_Answer"],
        ["Pim_UpsideDown", "Pim_Dog", "Pim_Sign", "Pim_Letter"],
        ["Odile_Tape", "Odile_Fogg", "Odile_Errata", "Odile_Milestones", "Odile_Bow", "Odile_Map", "Ada_Onward"],
        ["Ada_Mooring", "Ada_Knots", "Ada_Storm", "Ada_Hook", "Ada_Guess", "Odile_Bow"],
        ["Barnaby_Salt", "Barnaby_Supper", "Barnaby_Ghost", "Barnaby_Playbill", "Barnaby_FirstNight",
            "Barnaby_LastChapter"],
        ["Ada_Knots", "Odile_Errata", "Ada_Reply", "Ada_Guess"],
        ["Barnaby_CardOne", "Barnaby_CardTwo", "Barnaby_CardThree", "Isolde_Return"],
    ];

    readonly List<string> played = [];
    readonly Dictionary<string, string> nodesByLine = [];
    DialogSnippet? current;
    LocalizedLine? currentLine;

    /// <summary>Follows the dialogues of a game, frame by frame.</summary>
    public StoryDiary(GameHost game) => game.OnFrame += Observe;

    /// <summary>The names of all nodes of the story's scripts.</summary>
    public static IEnumerable<string> AllNodes => DialogueScripts.Project.NodeNames.Where(static node =>
        Array.Exists(speakers, speaker => node.StartsWith(speaker, StringComparison.Ordinal)));

    /// <summary>The nodes of which at least one line was shown.</summary>
    public HashSet<string> ReachedNodes { get; } = [];

    /// <summary>The nodes with which dialogues have begun, in the order in which they were played.</summary>
    public IReadOnlyList<string> Played => played;

    /// <summary>Called with each line that is shown or printed although it is not true, as its tags say.</summary>
    public Action<string>? OnUntrueLine { get; init; }

    /// <summary>Reads both articles of the day's newspaper.</summary>
    public void ReadNewspaper()
    {
        foreach (string article in (string[])[ArticleDisplayManager.MainNode, ArticleDisplayManager.SecondNode])
        {
            string node = GameState.GetString(article);
            foreach (string line in DialogueScripts.Project.GetLineIds(node)) CheckTruth(node, line);
        }
    }

    /// <summary>Returns a description of each scene that was played after a later one of its chapter.</summary>
    public IEnumerable<string> FindScenesOutOfOrder()
    {
        foreach (string[] chapter in chapters)
        {
            string[] scenes = [.. played.Intersect(chapter)];
            foreach (var (earlier, later) in scenes.Zip(scenes.Skip(1)))
            {
                bool isInOrder = Array.IndexOf(chapter, earlier) < Array.IndexOf(chapter, later);
                if (!isInOrder) yield return $"{later} after {earlier}";
            }
        }
    }

    void Observe()
    {
        var snippet = DialogManager.IsDialogRunning ? DialogManager.Instance!.currentDialogSnippet : null;
        if (snippet is not null && snippet != current) played.Add(snippet.nodeName);
        current = snippet;
        if (snippet is null || UIManager.GetScreen<DialogBox>().View.CurrentLocalizedLine is not { } line) return;

        if (line == currentLine) return;

        currentLine = line;
        if (nodesByLine.Count == 0) IndexLines();
        if (!nodesByLine.TryGetValue(line.Id, out string? node)) return;

        ReachedNodes.Add(node);
        CheckTruth(node, line.Id);
    }

    void CheckTruth(string node, string line)
    {
        if (TruthTags.FindBroken(node, DialogueScripts.Project.GetTags(line)) is { } tag)
            OnUntrueLine?.Invoke($"{node} is not {tag}: {DialogueScripts.Project.GetText(line)}");
    }

    void IndexLines()
    {
        foreach (string node in DialogueScripts.Project.NodeNames)
        {
            foreach (string line in DialogueScripts.Project.GetLineIds(node)) nodesByLine[line] = node;
        }
    }
}
