using Engine;
using Framework;

namespace Game;

/// <summary>
/// Says that a text takes the asset name of a visitor archetype or a story character, or a part of it, or "Any".
/// </summary>
public sealed class ArchetypeNameAttribute : NameAttribute
{
    /// <summary>The text that stands for everybody.</summary>
    public const string Anybody = "Any";

    public override string Subject => "archetype or character";

    public override IEnumerable<string> Defined => CMSManager.AllAssets.OfType<BaseArchetype>()
        .SelectMany(static archetype => new[] { archetype.name, archetype.name.Split('_')[^1] })
        .Append(Anybody);

    protected override bool IsKnown(string name, HashSet<string> known) =>
        name == Anybody || known.Any(whole => whole != Anybody && whole.Contains(name, StringComparison.Ordinal));
}
