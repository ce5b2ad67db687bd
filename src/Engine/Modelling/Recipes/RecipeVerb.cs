namespace Engine;

/// <summary>
/// The definition of a command, such as "box", in the text format for procedural 3D models: its arguments, its
/// modifiers, and what it builds or paints.
/// </summary>
/// <param name="Build">Adds the line's solid to a model; null for a verb that adds no geometry.</param>
/// <param name="Paint">Paints the line onto the ground texture; null for a verb that paints nothing.</param>
public sealed record RecipeVerb(
    ClauseSyntax Syntax, Action<ModelBuilder, Clause>? Build = null, Action<GroundBrush, Clause>? Paint = null)
{
    /// <summary>The keywords of the modifiers in a 3D model recipe that position, repeat or attach a shape.</summary>
    internal static readonly string[] PlacementModifiers = ["at", "turn", "scale", "copy", "ring", "mirror", "on"];

    static readonly string[] solidModifiers = [.. PlacementModifiers, "glow", "plain", "neat", "sway", "afloat"];

    /// <summary>
    /// The keywords of the modifiers, such as "at", that must follow this command on a line of a 3D model recipe.
    /// </summary>
    public string[] RequiredModifiers { get; init; } = [];

    /// <summary>
    /// The keywords of the optional modifiers that this command accepts in a 3D model recipe, besides the common ones
    /// such as "at".
    /// </summary>
    public string[] OptionalModifiers { get; init; } = [];

    /// <summary>
    /// A model recipe command's extra check of a line and its palette colour indices, which returns an error message or
    /// null. It runs at load time, for every set of colours with which the line is used.
    /// </summary>
    public Func<Clause, int[], string?>? Validate { get; init; }

    /// <summary>
    /// The keywords of all modifiers, such as "at" or "when", that this command accepts in a 3D model recipe.
    /// </summary>
    internal string[] AllowedModifiers => field ??=
        [.. RequiredModifiers, .. OptionalModifiers, .. Build is null ? [] : solidModifiers, "when", "unless"];
}
