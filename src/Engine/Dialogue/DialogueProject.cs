namespace Engine;

/// <summary>
/// A set of compiled dialogue scripts: their nodes and their table of lines. As a line provider it returns the lines
/// untranslated.
/// </summary>
public sealed class DialogueProject : ILineProvider
{
    Dictionary<string, DialogueNode> nodes;
    Dictionary<string, ScriptLine> lines;

    internal DialogueProject(IEnumerable<DialogueNode> nodes)
    {
        this.nodes = nodes.ToDictionary(node => node.Name);
        lines = this.nodes.Values.SelectMany(node => node.Lines).ToDictionary(line => line.Id);
    }

    /// <summary>The names of all dialogue nodes, in the order of the files and of their positions in each.</summary>
    public IEnumerable<string> NodeNames => nodes.Keys;

    /// <summary>All spoken lines and answers, untranslated, with their nodes, files and line numbers.</summary>
    public IEnumerable<(string Node, string Location, LocalizedLine Line)> Lines =>
        from node in nodes.Values
        from instruction in node.Instructions
        let line = DialogueNode.GetLine(instruction)
        where line is not null
        select (node.Name, instruction.Location, GetLocalizedLine(line.Id, []));

    public bool HasNode(string name) => nodes.ContainsKey(name);

    /// <summary>Returns the ids of a dialogue node's spoken lines and answers, in script order.</summary>
    public IEnumerable<string> GetLineIds(string node) => nodes[node].Lines.Select(line => line.Id);

    /// <summary>Returns a dialogue line's untranslated text with its speaker, or "" for an unknown id.</summary>
    public string GetText(string lineId) => lines.GetValueOrDefault(lineId)?.Text ?? "";

    /// <summary>Returns a dialogue line's hash tags, or none for an unknown id.</summary>
    public IReadOnlyList<string> GetTags(string lineId) => lines.GetValueOrDefault(lineId)?.Tags ?? [];

    /// <summary>
    /// Whether a dialogue node calls a function whose name contains the given text. The nodes that it jumps to are not
    /// searched. An unknown node calls none, with a warning.
    /// </summary>
    public bool ContainsFunc(string node, string partOfName)
    {
        if (FindNode(node) is { } found)
        {
            return found.Instructions
                .OfType<CallFunction>()
                .Any(call => call.Function.Name.Contains(partOfName, StringComparison.Ordinal));
        }

        Log.Warning($"{node} could not be found in the project!");
        return false;
    }

    /// <summary>
    /// Returns an error, with file and line, for each name that the scripts give to a command or function and that
    /// nothing in the content has. See <see cref="NameAttribute"/>.
    /// </summary>
    public IEnumerable<ContentError> FindUnknownNames() =>
        NameAttribute.FindUnknown(ScriptNames.Find(nodes.Values));

    /// <summary>Returns an error, with file and line, for script lines that no dialogue can reach.</summary>
    public IEnumerable<ContentError> FindUnreachedLines() => nodes.Values.SelectMany(ScriptFlow.FindUnreached);

    /// <summary>
    /// Returns an error, with its place, for each comparison of a variable with a text that no script gives it.
    /// </summary>
    /// <param name="comparedElsewhere">The comparisons outside the scripts.</param>
    public IEnumerable<ContentError> FindUnknownTexts(
        IEnumerable<(string Variable, string Text, string Location)> comparedElsewhere) =>
        ScriptTexts.FindUnknown(nodes.Values, comparedElsewhere);

    public LocalizedLine GetLocalizedLine(string lineId, IReadOnlyList<string> substitutions) =>
        new(lineId, GetText(lineId), substitutions, GetTags(lineId));

    /// <summary>
    /// Takes over the nodes and lines of a newer version of the scripts. A dialogue that is running plays its present
    /// node to the end as it was.
    /// </summary>
    public void ReplaceWith(DialogueProject newer) => (nodes, lines) = (newer.nodes, newer.lines);

    internal DialogueNode? FindNode(string name) => nodes.GetValueOrDefault(name);
}
