using Framework;

namespace Game;

/// <summary>The way in which a catalogue finds its books among the game's assets.</summary>
public interface IBookMapLoadingBehavior
{
    /// <summary>Appends the catalogue's books to a list, in any order.</summary>
    void LoadBooks(List<BookProfile> target);

    /// <summary>Lists a book by name, if that is how this way finds books. The catalogue must be filled anew.</summary>
    void TryAdd(BookProfile book) { }
}

/// <summary>Fills a catalogue with every book that carries a label. An empty label finds none.</summary>
public sealed class LoadByLabel : IBookMapLoadingBehavior
{
    [NameOf<BookProfile>(nameof(BookProfile.labels))] public string label = "";

    public void LoadBooks(List<BookProfile> target)
    {
        if (label == "") return;

        target.AddRange(CMSManager.GetAtomsOfType<BookProfile>().Where(book => book.labels.Contains(label)));
    }
}

/// <summary>Fills a catalogue with the books that are listed by name.</summary>
public sealed class FixedReference : IBookMapLoadingBehavior
{
    public List<BookProfile> serializedProfiles = [];

    public void LoadBooks(List<BookProfile> target) => target.AddRange(serializedProfiles);
    public void TryAdd(BookProfile book) => serializedProfiles.Add(book);
}

/// <summary>Leaves a catalogue empty.</summary>
public sealed class LoadNoBooks : IBookMapLoadingBehavior
{
    public void LoadBooks(List<BookProfile> target) { }
}
