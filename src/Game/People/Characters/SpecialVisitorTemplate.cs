using Engine;
using Framework;

namespace Game;

/// <summary>The visitor template of a story character, whose archetype is the character itself.</summary>
public sealed class SpecialVisitorTemplate : VisitorTemplate
{
    /// <summary>Of several templates for one character, the one with the highest priority visits.</summary>
    public ContentPriority priority;

    public override Character? Char => visitorArchetype as Character;
    public override bool IsCharacter => true;

    public override CharacterVisualizationTemplate? VisualizationTemplate => Char?.visualizationTemplate;
    public override int GetPriority() => priority;

    /// <inheritdoc/>
    public override WalkPath? GetInPath(DialogSnippet? snippet, bool allowSteps)
    {
        if (snippet is { specialPathType: SpecialPathType.In or SpecialPathType.InOut })
        {
            if (Paths?.GetSpecialInPath(snippet.specialPathIn, allowSteps) is { } path) return path;
            WarnOfMissingPath(snippet.specialPathIn, "InPaths");
        }
        return base.GetInPath(snippet, allowSteps);
    }

    /// <inheritdoc/>
    public override WalkPath? GetOutPath(DialogSnippet? snippet, bool allowSteps)
    {
        if (snippet is { specialPathType: SpecialPathType.Out or SpecialPathType.InOut })
        {
            if (Paths?.GetSpecialOutPath(snippet.specialPathOut, allowSteps) is { } path) return path;
            WarnOfMissingPath(snippet.specialPathOut, "OutPaths");
        }
        return base.GetOutPath(snippet, allowSteps);
    }

    static void WarnOfMissingPath(string name, string parent) => Log.Warning(
        $"Could not find Path: {name}. "
        + $"Please make sure that the path is childed either to the {parent} or SpecialPaths parent.");
}
