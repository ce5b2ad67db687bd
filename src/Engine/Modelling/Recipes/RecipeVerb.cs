namespace Engine;

/// <summary>The definition of a keyword that can begin a recipe line: its syntax, modifiers and action.</summary>
/// <param name="Build">Adds the line's solid to a model; null for a verb that adds no geometry.</param>
/// <param name="Paint">Paints the line onto the ground texture; null for a verb that paints nothing.</param>
public sealed record RecipeVerb(
    ClauseSyntax Syntax, Action<ModelBuilder, Clause>? Build = null, Action<GroundBrush, Clause>? Paint = null)
{
    /// <summary>The names of the recipe modifiers that position, repeat or attach a solid.</summary>
    internal static readonly string[] PlacementModifiers = ["at", "turn", "scale", "copy", "ring", "mirror", "on"];

    static readonly string[] solidModifiers = [.. PlacementModifiers, "glow", "plain", "neat", "sway"];

    /// <summary>The names of the modifiers that every recipe line with this verb must have.</summary>
    public string[] RequiredModifiers { get; init; } = [];

    /// <summary>The names of the optional modifiers that a recipe verb accepts besides the common ones.</summary>
    public string[] OptionalModifiers { get; init; } = [];

    /// <summary>
    /// An extra check of a recipe line and its paint indices, which returns an error message or null. It runs at load
    /// time, for every set of paints with which the line is used.
    /// </summary>
    public Func<Clause, int[], string?>? Validate { get; init; }

    /// <summary>The names of all modifiers that a recipe line with this verb may have.</summary>
    internal string[] AllowedModifiers => field ??=
        [.. RequiredModifiers, .. OptionalModifiers, .. Build is null ? [] : solidModifiers, "when", "unless"];
}
