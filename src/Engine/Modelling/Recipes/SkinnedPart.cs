namespace Engine;

/// <summary>
/// One part of a character's skinned mesh, such as a head or a coat, with the colours to build it in.
/// </summary>
/// <param name="Recipe">Model names, slot overrides and modifiers, as they would follow "use" in a recipe.</param>
/// <param name="Colours">The colours of the models' slots, by slot name. Other slots keep their paints.</param>
public sealed record SkinnedPart(string Recipe, IReadOnlyDictionary<string, Colour> Colours);
