using Engine;
using Framework;

namespace Game;

/// <summary>
/// Says that a text takes the name of a visitor archetype, with or without what comes before the underscore, or "Any".
/// </summary>
public sealed class ArchetypeNameAttribute : NameAttribute
{
    public override string Subject => nameof(VisitorArchetype);

    public override IEnumerable<string> Defined => CMSManager.GetAtomsOfType<VisitorArchetype>()
        .SelectMany(static archetype => new[] { archetype.name, archetype.name.Split('_')[^1] })
        .Append("Any");
}
