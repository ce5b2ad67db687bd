namespace Engine;

/// <summary>A named piece of dialogue, ready to play.</summary>
sealed record DialogueNode(string Name, List<Instruction> Steps)
{
    public IEnumerable<ScriptLine> Lines =>
        Steps.Select(step => step switch { SayLine say => say.Line, OfferAnswer offer => offer.Line, _ => null }).OfType<ScriptLine>();
}

/// <summary>All dialogues of the game, compiled. Gives its lines as they stand in the scripts, for whoever needs no translation.</summary>
public sealed class DialogueProject : ILineProvider
{
    readonly Dictionary<string, DialogueNode> nodes;
    readonly Dictionary<string, ScriptLine> lines;

    internal DialogueProject(IEnumerable<DialogueNode> nodes)
    {
        this.nodes = nodes.ToDictionary(node => node.Name);
        lines = this.nodes.Values.SelectMany(node => node.Lines).ToDictionary(line => line.Id);
    }

    /// <summary>In the order of the files, then of the script.</summary>
    public IEnumerable<string> NodeNames => nodes.Keys;
    public bool HasNode(string name) => nodes.ContainsKey(name);
    public IEnumerable<string> GetLineIds(string node) => nodes[node].Lines.Select(line => line.Id);

    /// <summary>With the speaker's name; empty for an unknown id.</summary>
    public string GetText(string lineId) => lines.GetValueOrDefault(lineId)?.Text ?? "";
    public IReadOnlyList<string> GetTags(string lineId) => lines.GetValueOrDefault(lineId)?.Tags ?? [];

    /// <summary>Whether the node itself, not one it jumps to, calls a function with this in its name.</summary>
    public bool CallsFunction(string node, string partOfName) =>
        nodes[node].Steps.Any(step => step is CallFunction call && call.Function.Name.Contains(partOfName, StringComparison.Ordinal));

    public LocalizedLine GetLocalizedLine(string lineId, IReadOnlyList<string> substitutions) =>
        new(lineId, GetText(lineId), substitutions, GetTags(lineId));

    internal DialogueNode? Find(string name) => nodes.GetValueOrDefault(name);
}
