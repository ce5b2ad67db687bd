namespace Game;

/// <summary>The two layers of a visitor's taste. The top is its core; the base adds what the top leaves out.</summary>
public enum TasteProfileLayer { Base, Top }

/// <summary>Base class of the kinds that say whom a taste profile is for, and on which layer.</summary>
public abstract class BookTasteProfileTarget
{
    public abstract TasteProfileLayer GetLayer();

    /// <summary>Returns the archetypes or genres under which the content database indexes the taste profile.</summary>
    public abstract IEnumerable<object> GetTargets();
}

/// <summary>Offers a taste profile as the base layer for kinds of ordinary visitors.</summary>
public sealed class BookTasteProfileBaseArchetype : BookTasteProfileTarget
{
    public VisitorArchetype[] availableForTypes = [];

    public override TasteProfileLayer GetLayer() => TasteProfileLayer.Base;
    public override IEnumerable<object> GetTargets() => availableForTypes;
}

/// <summary>Offers a taste profile as the base layer for story characters.</summary>
public sealed class BookTasteProfileBaseCharacter : BookTasteProfileTarget
{
    public Character[] availableForCharacters = [];

    public override TasteProfileLayer GetLayer() => TasteProfileLayer.Base;
    public override IEnumerable<object> GetTargets() => availableForCharacters;
}

/// <summary>
/// Offers a taste profile as the top layer for anyone who looks for a genre and has no top of their own.
/// </summary>
public sealed class BookTasteProfileTopGenre : BookTasteProfileTarget
{
    public Genre genre;

    public override TasteProfileLayer GetLayer() => TasteProfileLayer.Top;
    public override IEnumerable<object> GetTargets() => [genre];
}

/// <summary>Offers a taste profile as the top layer for story characters.</summary>
public sealed class CharactersTop : BookTasteProfileTarget
{
    public Character[] characters = [];

    public override TasteProfileLayer GetLayer() => TasteProfileLayer.Top;
    public override IEnumerable<object> GetTargets() => characters;
}

/// <summary>Offers a taste profile as the top layer for archetypes and all that descend from them.</summary>
public sealed class ArchetypeTop : BookTasteProfileTarget
{
    public BaseArchetype[] archetypes = [];

    public override TasteProfileLayer GetLayer() => TasteProfileLayer.Top;
    public override IEnumerable<object> GetTargets() => archetypes;
}
