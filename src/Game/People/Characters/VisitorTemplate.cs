using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>An asset that defines a kind of visitor: looks, favourite genres, archetype, barks and paths.</summary>
public class VisitorTemplate : Asset, IContentAtom, IPriorityAtom, IContentAtomQuery, IValidatable
{
    public CharacterVisualizationTemplate? visualizationTemplate;
    public Genre preference01;
    public Genre preference02;
    public BaseArchetype? visitorArchetype;
    public BarkConfig? barks;

    /// <summary>The name of the path on which this kind of visitor arrives, or empty for any.</summary>
    [PathName] public string defaultInPath = "";

    /// <summary>The name of the path on which this kind of visitor leaves, or empty for any.</summary>
    [PathName] public string defaultOutPath = "";

    /// <summary>Whether the visitor is a story character.</summary>
    public virtual bool IsCharacter => false;

    /// <summary>The story character who visits, or null for an ordinary visitor.</summary>
    public virtual Character? Char => null;

    public bool IsAvailable => true;

    protected static PathManager? Paths => Location.Current?.PathHandler;

    /// <summary>The template that generates the looks of this kind of visitor.</summary>
    public virtual CharacterVisualizationTemplate? VisualizationTemplate => visualizationTemplate;

    public virtual int GetPriority() => 1;

    public void SetupQuery(CMSDataTree root) => root.Enqueue(this, GetType(), visitorArchetype);

    /// <summary>Returns whether the visitor's archetype is the given one or descends from it.</summary>
    public bool IsArchetype(BaseArchetype? archetype)
    {
        if (visitorArchetype is not null) return visitorArchetype.Contains(archetype);

        Log.Warning($"{name} does not have an assigned visitortype");
        return false;
    }

    public void Validate()
    {
        if (preference01 is Genre.All || preference02 is Genre.All)
            throw new ContentError("a visitor's favourite genre cannot be 'All'");

        // A character is the archetype, and has the look.
        if (IsCharacter && visitorArchetype is null) throw Missing(nameof(visitorArchetype));
        if (!IsCharacter && visualizationTemplate is null) throw Missing(nameof(visualizationTemplate));

        static ContentError Missing(string member) => new("is missing, so this visitor would never come", $".{member}");
    }

    /// <summary>Chooses the taste with which this kind of visitor asks for a book, or returns null.</summary>
    public BookTasteProfileInstance? GetInstance(Genre genre) => GetInstanceStatic(genre, visitorArchetype);

    /// <summary>Chooses the taste with which an archetype asks for a book, or warns and returns null.</summary>
    public static BookTasteProfileInstance? GetInstanceStatic(Genre genre, BaseArchetype? archetype)
    {
        if (RecommendationRequestUtility.GetIdealPair(archetype, genre, out var top, out var baseProfile, out _))
            return new(top, baseProfile) { archetype = archetype };

        Log.Warning($"Could not find a top profile of {genre}");
        return null;
    }

    /// <summary>
    /// Picks a top profile by its priority alone: one of a story character's own or, failing that, of a genre.
    /// </summary>
    public static bool TryGetTopProfile(
        Genre genre, BaseArchetype? archetype, [NotNullWhen(true)] out BookTasteProfile? profile) =>
        (archetype is Character && TryPickProfile(TasteProfileLayer.Top, archetype, out profile))
        || TryPickProfile(TasteProfileLayer.Top, genre, out profile);

    /// <summary>
    /// Picks a base profile of an archetype, or of its nearest ancestor with any, by its priority alone. Warns and
    /// returns null if there is none.
    /// </summary>
    public static BookTasteProfile? GetBaseTasteProfile(BaseArchetype archetype)
    {
        foreach (var level in archetype.GetAllArchetypes())
        {
            if (TryPickProfile(TasteProfileLayer.Base, level, out var profile)) return profile;
        }

        Log.Warning($"Could not find a base profile for {archetype.name}");
        return null;
    }

    /// <summary>Chooses the path on which such a visitor arrives. Returns null unless a shop day is running.</summary>
    /// <param name="snippet">The dialogue for which a story character comes, or null.</param>
    public virtual WalkPath? GetInPath(DialogSnippet? snippet, bool allowSteps) =>
        defaultInPath == "" ? Paths?.GetInPath(allowSteps) : Paths?.GetSpecialInPath(defaultInPath, allowSteps);

    /// <summary>Chooses the path on which such a visitor leaves. Returns null unless a shop day is running.</summary>
    /// <param name="snippet">The dialogue for which a story character came, or null.</param>
    public virtual WalkPath? GetOutPath(DialogSnippet? snippet, bool allowSteps) =>
        defaultOutPath == "" ? Paths?.GetOutPath(allowSteps) : Paths?.GetSpecialOutPath(defaultOutPath, allowSteps);

    /// <summary>Generates a random look for such a visitor, or returns null if there is no look template.</summary>
    public CharacterVisStack? GenerateStack() => VisualizationTemplate?.GenerateVisStack(this);

    static bool TryPickProfile(
        TasteProfileLayer layer, object target, [NotNullWhen(true)] out BookTasteProfile? profile) =>
        CMSManager.TryGetWeightedAtomBySeed(
            static candidate => candidate.IsAvailable,
            static candidate => candidate.priority,
            SeedProvider.Random.GetSeed(),
            out profile,
            layer,
            target);
}
