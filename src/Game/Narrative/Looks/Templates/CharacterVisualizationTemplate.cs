using Engine;

namespace Game;

/// <summary>An asset that describes how a character's look is generated.</summary>
public class CharacterVisualizationTemplate : Asset
{
    /// <summary>Generates a new random look for a kind of visitor.</summary>
    public CharacterVisStack GenerateVisStack(VisitorTemplate? template) => new() { template = template };
}
