using Engine;

namespace Game;

/// <summary>An asset that defines a kind of visitor: looks, favourite genres, archetype, barks and paths.</summary>
public class VisitorTemplate : Asset, IContentAtom, IPriorityAtom, IContentAtomQuery
{
    public CharacterVisualizationTemplate? visualizationTemplate;
    public Genre preference01;
    public Genre preference02;
    public BaseArchetype? visitorArchetype;
    public BarkConfig? barks;

    /// <summary>The name of the path on which this kind of visitor arrives, or empty for any.</summary>
    public string defaultInPath = "";

    /// <summary>The name of the path on which this kind of visitor leaves, or empty for any.</summary>
    public string defaultOutPath = "";

    public Genre Preference01 => preference01;
    public Genre Preference02 => preference02;
    public BaseArchetype? VisitorType => visitorArchetype;

    /// <summary>The template that generates the looks of this kind of visitor.</summary>
    public virtual CharacterVisualizationTemplate? VisualizationTemplate => visualizationTemplate;

    /// <summary>Whether the visitor is a story character.</summary>
    public virtual bool IsCharacter => false;

    /// <summary>The story character who visits, or null for an ordinary visitor.</summary>
    public virtual Character? Char => null;

    public bool IsAvailable => true;

    public virtual int GetPriority() => 1;

    public void SetupQuery(CMSDataTree root) => root.Enqueue(this, GetType(), visitorArchetype);

    /// <summary>Returns whether the visitor's archetype is the given one or descends from it.</summary>
    public bool IsArchetype(BaseArchetype? archetype)
    {
        if (visitorArchetype is not null) return visitorArchetype.Contains(archetype);

        Log.Warning($"{name} does not have an assigned visitortype");
        return false;
    }

    /// <summary>Returns the favourite genre that is more likely to sell now; the second one on a tie.</summary>
    public Genre GetHighestChanceSaleTest() => throw new NotImplementedException();

    /// <summary>Returns the next step of a visitor's sale sequence, or null if no provider has one.</summary>
    public IState<SaleContext>? GetSalesTest(SaleContext context) => throw new NotImplementedException();

    /// <summary>Chooses the taste with which this kind of visitor asks for a book, or returns null.</summary>
    public BookTasteProfileInstance? GetInstance(Genre genre) => GetInstanceStatic(genre, visitorArchetype);

    /// <summary>Chooses the taste with which an archetype asks for a book, or warns and returns null.</summary>
    public static BookTasteProfileInstance? GetInstanceStatic(Genre genre, BaseArchetype? archetype) =>
        throw new NotImplementedException();
}
