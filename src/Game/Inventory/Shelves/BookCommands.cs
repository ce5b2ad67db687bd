using Engine;
using Framework;

namespace Game;

/// <summary>Dialogue commands and functions about books in storage and on the shelves, by genre.</summary>
public static class BookCommands
{
    static ShelfManager Shelves => Inventory.Instance.shelfManager;

    /// <summary>Returns whether storage holds at least a number of books of a genre.</summary>
    [DialogueFunction]
    public static bool OwnsGenreAtLeast([NameOf<Genre>] string genreName, int atLeast) =>
        OwnsGenreAtLeastByID((int)ParseGenre(genreName), atLeast);

    /// <inheritdoc cref="OwnsGenreAtLeast"/>
    [DialogueFunction]
    public static bool OwnsGenreAtLeastByID(int genre, int atLeast) =>
        ((Genre)genre).IsRealOrWarn() && Inventory.Instance.storage[genre] >= atLeast;

    /// <summary>Returns whether the shelves hold at least a number of books of a genre.</summary>
    [DialogueFunction]
    public static bool EquippedGenreAtLeast([NameOf<Genre>] string genreName, int atLeast) =>
        EquippedGenreCount(genreName) >= atLeast;

    /// <inheritdoc cref="EquippedGenreAtLeast"/>
    [DialogueFunction]
    public static bool EquippedGenreAtLeastByID(int genre, int atLeast) => CountOnShelves((Genre)genre) >= atLeast;

    /// <summary>
    /// Counts the shelved books of a genre. "All" counts every book, and "None" the empty positions.
    /// </summary>
    [DialogueFunction]
    public static int EquippedGenreCount([NameOf<Genre>] string genreName) => CountOnShelves(ParseGenre(genreName));

    /// <summary>Adds books to storage.</summary>
    [DialogueCommand]
    public static void AddGenre([NameOf<Genre>] string genreName, int amount) =>
        Inventory.Instance.AddGenreToStorage(ParseGenre(genreName), amount);

    /// <summary>Removes books from storage, at most all there are.</summary>
    [DialogueCommand]
    public static void RemoveGenre([NameOf<Genre>] string genreName, int amount) => AddGenre(genreName, -amount);

    /// <summary>Puts new books on the shelves, and those that do not fit into storage.</summary>
    [DialogueCommand]
    public static void AddGenreToShelf([NameOf<Genre>] string genreName, int amount) =>
        Shelves.AddGenreToShelves(ParseGenre(genreName), amount);

    /// <summary>Takes books off the shelves and away from the player, at most all there are.</summary>
    [DialogueCommand]
    public static void RemoveGenreFromShelf([NameOf<Genre>] string genreName, int amount)
    {
        var genre = ParseGenre(genreName);
        if (genre.IsRealOrWarn()) Shelves.RemoveGenreFromShelves(genre, amount);
    }

    static int CountOnShelves(Genre genre)
    {
        bool isCountable = genre is Genre.None or Genre.All || genre.IsRealOrWarn();
        return isCountable ? Shelves.GetTotalGenreAmount(genre) : 0;
    }

    static Genre ParseGenre(string name) => GenreUtility.ToGenre(name, fallback: Genre.None);
}
