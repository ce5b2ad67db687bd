using Engine;
using Framework;

namespace Game;

/// <summary>
/// Says that a text takes the asset name of a visitor archetype or a story character, or a part of it, or "Any".
/// </summary>
public sealed class ArchetypeNameAttribute : NameAttribute
{
    public override string Subject => "archetype or character";

    public override IEnumerable<string> Defined => CMSManager.AllAssets.OfType<BaseArchetype>()
        .SelectMany(static archetype => new[] { archetype.name, archetype.name.Split('_')[^1] })
        .Append("Any");

    protected override bool IsKnown(string name, HashSet<string> known) =>
        known.Any(whole => whole.Contains(name, StringComparison.Ordinal));
}
