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

    /// <inheritdoc/>
    public override WalkPath? GetInPath(DialogSnippet? snippet, bool allowSteps) =>
        snippet is { specialPathType: SpecialPathType.In or SpecialPathType.InOut }
            ? Paths?.GetSpecialInPath(snippet.specialPathIn, allowSteps)
            : base.GetInPath(snippet, allowSteps);

    /// <inheritdoc/>
    public override WalkPath? GetOutPath(DialogSnippet? snippet, bool allowSteps) =>
        snippet is { specialPathType: SpecialPathType.Out or SpecialPathType.InOut }
            ? Paths?.GetSpecialOutPath(snippet.specialPathOut, allowSteps)
            : base.GetOutPath(snippet, allowSteps);
}
