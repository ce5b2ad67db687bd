namespace Engine;

/// <summary>What a line of a recipe can begin with, and what it then adds to the model or to the ground.</summary>
public sealed record Verb(Usage Usage, Action<Modeller, Phrase>? Build = null, Action<PageBrush, Phrase>? Paint = null)
{
    /// <summary>The modifiers that cannot be left out.</summary>
    public string[] Needs { get; init; } = [];
}
