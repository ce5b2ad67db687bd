using Engine;
using Framework;

namespace Game;

/// <summary>An asset for one layer of a taste in books: the attributes that are wanted, and those refused.</summary>
public sealed class BookTasteProfile : Asset, IContentAtom, IPriorityAtom, IContentAtomQuery
{
    public const string OC_REQUEST_REQUESTED = "Requested";
    public const string OC_REQUEST_SUCCEEDED = "Succeeded";
    public const string OC_REQUEST_FAILED = "Failed";

    public Conditional condition = new();

    /// <summary>Is added to the profile's weight when a visitor's taste is picked.</summary>
    public ContentPriority priority = 1;

    public BookTasteProfileTarget[] targets = [];
    public BookTasteEntry[] tasteEntries = [];

    /// <summary>Whether requests with this profile, and their outcomes, are recorded in the run's history.</summary>
    public bool logOccurrence;

    public bool IsAvailable => condition.Evaluate();

    public int GetPriority() => priority;

    public bool HasLayer(TasteProfileLayer layer) => targets.Any(target => target.GetLayer() == layer);

    public IEnumerable<BookAttribute> GetPositiveEntries() =>
        tasteEntries.Where(static entry => !entry.IsNegative).Select(static entry => entry.attribute);

    public IEnumerable<BookAttribute> GetNegativeEntries() =>
        tasteEntries.Where(static entry => entry.IsNegative).Select(static entry => entry.attribute);

    /// <summary>Returns this profile's entries, followed by those of a base that are about other attributes.</summary>
    public BookTasteEntry[] GetTasteEntries(BookTasteProfile? root) =>
        root is null ? tasteEntries : [.. tasteEntries, .. root.tasteEntries.Where(IsAboutOtherAttribute)];

    /// <summary>Returns whether this profile, laid over a base, has a wish that a request may mention.</summary>
    public bool CanExpressSomethingPositively(BookTasteProfile? root) =>
        Array.Exists(GetTasteEntries(root), static entry => entry.displayInRequest && !entry.IsNegative);

    /// <summary>Returns the catalogue's best book for this profile over a base, and logs it for designers.</summary>
    public BookProfile? GetFavoriteBook(BookTasteProfile? baseProfile = null)
    {
        var taste = new BookTasteProfileInstance(this, baseProfile);
        if (!taste.TryGetFavoriteBook(out var book, randomness: 0)) return null;

        Log.Message(book.name);
        return book;
    }

    /// <summary>Returns the shelved books whose fit to this profile alone is at least a threshold.</summary>
    public List<BookProfile> GetGreatBooksInShop(float threshold) =>
        new BookTasteProfileInstance(this, null).GetGreatBooksInShop(threshold);

    /// <summary>Records an action in the run's history if the profile is logged, and returns whether it is.</summary>
    public bool TrySetOccured(string action)
    {
        if (logOccurrence) this.SetOccured(action);
        return logOccurrence;
    }

    public void SetupQuery(CMSDataTree root)
    {
        foreach (var target in targets)
        {
            foreach (object key in target.GetTargets())
                root.Enqueue(this, typeof(BookTasteProfile), target.GetLayer(), key);
        }
    }

    bool IsAboutOtherAttribute(BookTasteEntry entry)
    {
        foreach (var own in tasteEntries)
        {
            if (own.attribute == entry.attribute) return false;
        }

        return true;
    }
}
