namespace Engine;

/// <summary>What a line of a recipe can begin with, and what it then adds to the model or to the ground.</summary>
public sealed record Verb(Usage Usage, Action<Modeller, Phrase>? Build = null, Action<PageBrush, Phrase>? Paint = null)
{
    internal static readonly string[] Placing = ["at", "turn", "scale", "copy", "ring", "mirror", "on"];
    static readonly string[] ofParts = [.. Placing, "glow", "plain", "neat", "sway"];

    /// <summary>The modifiers that cannot be left out.</summary>
    public string[] Needs { get; init; } = [];

    /// <summary>Those that it heeds beyond what every part does.</summary>
    public string[] Takes { get; init; } = [];

    /// <summary>What else can be wrong with a line in these paints. Asked when the text is read, for every use that is made of the line.</summary>
    public Func<Phrase, int[], string?>? Problem { get; init; }

    internal string[] Modifiers => field ??= [.. Needs, .. Takes, .. Build is null ? [] : ofParts, "when", "unless"];
}
