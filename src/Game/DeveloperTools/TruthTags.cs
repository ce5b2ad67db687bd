using Engine;
using Framework;

namespace Game;

/// <summary>
/// The tags that say when a line of the dialogue scripts is true, such as <c>true_unless_Ada_Hook</c>. The game shows
/// the line in any case; <c>tests/Story</c> finds the lines that were shown when they were not true.
/// </summary>
public static class TruthTags
{
    const string Once = "true_once", If = "true_if_", Unless = "true_unless_";

    /// <summary>Returns whether a tag is one of these, whatever it names.</summary>
    public static bool IsTruthTag(string tag) => GetFactName(tag, node: "") is not null;

    /// <summary>
    /// Returns an error for each tag that names something which cannot be a fact, or that stands in a node of which nobody
    /// can tell whether it has been played.
    /// </summary>
    public static IEnumerable<ContentError> FindUnknownFacts(DialogueProject scripts)
    {
        var dialogues = CMSManager.AllAssets.OfType<DialogSnippetBase>().Select(static snippet => snippet.nodeName);
        return
            from tagged in scripts.Lines
            from tag in tagged.Line.Tags
            let name = GetFactName(tag, tagged.Node)
            where name is not null && FindFact(name) is null
            let hint = Spelling.Suggest(name, dialogues)
            select new ContentError($"nothing called '{name}' can happen or hold{hint}", tagged.Location);
    }

    /// <summary>Returns the first tag by which a line of a node is not true at this moment, or null.</summary>
    public static string? FindBroken(string node, IEnumerable<string> tags)
    {
        return tags.FirstOrDefault(tag => GetFactName(tag, node) is { } name && IsFact(name) != NeedsFact(tag));

        static bool NeedsFact(string tag) => tag.StartsWith(If, StringComparison.Ordinal);
    }

    /// <summary>Returns what a tag of a line asks about, which may be the line's own node. Null for other tags.</summary>
    static string? GetFactName(string tag, string node) =>
        tag == Once ? node
        : tag.StartsWith(If, StringComparison.Ordinal) ? tag[If.Length..]
        : tag.StartsWith(Unless, StringComparison.Ordinal) ? tag[Unless.Length..]
        : null;

    static bool IsFact(string name) => FindFact(name)?.Invoke() == true;

    /// <summary>Finds the question whether something has happened in this run, or holds now.</summary>
    static Func<bool>? FindFact(string name)
    {
        if (CMSManager.TryGetFirstByPath<DialogSnippetBase>(DialogSnippetBase.PREFIX + name, out var dialogue))
            return () => dialogue.HasOccured;

        CMSManager.TryGetFirstByPath<Asset>(name, out var asset);
        return asset switch
        {
            Letter letter => () => letter.Received,
            Clue clue => () => clue.Found,
            LocationTemplate place => () => Location.Template == place,
            ScriptableConditionContainer condition => () => condition.isTrue,
            _ => null,
        };
    }
}
