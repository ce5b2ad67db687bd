namespace Engine;

/// <summary>What a line of a recipe can begin with, and what it then adds to the model or to the ground.</summary>
public sealed record RecipeVerb(ClauseSyntax Syntax, Action<ModelBuilder, Clause>? Build = null, Action<GroundBrush, Clause>? Paint = null)
{
    internal static readonly string[] PlacementModifiers = ["at", "turn", "scale", "copy", "ring", "mirror", "on"];
    static readonly string[] ofParts = [.. PlacementModifiers, "glow", "plain", "neat", "sway"];

    /// <summary>The modifiers that cannot be left out.</summary>
    public string[] RequiredModifiers { get; init; } = [];

    /// <summary>Those that it heeds beyond what every part does.</summary>
    public string[] OptionalModifiers { get; init; } = [];

    /// <summary>What else can be wrong with a line in these paints. Asked when the text is read, for every use that is made of the line.</summary>
    public Func<Clause, int[], string?>? Validate { get; init; }

    internal string[] AllowedModifiers => field ??= [.. RequiredModifiers, .. OptionalModifiers, .. Build is null ? [] : ofParts, "when", "unless"];
}
