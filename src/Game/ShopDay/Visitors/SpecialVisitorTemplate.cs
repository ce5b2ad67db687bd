namespace Game;

/// <summary>The visitor template of a story character, whose archetype is the character itself.</summary>
public sealed class SpecialVisitorTemplate : VisitorTemplate
{
    /// <summary>Of several templates for one character, the one with the highest priority visits.</summary>
    public int priority;

    public override Character? Char => visitorArchetype as Character;
    public override bool IsCharacter => true;

    public override CharacterVisualizationTemplate? GetVisualizationTemplate() => Char?.visualizationTemplate;
    public override int GetPriority() => priority;
}
