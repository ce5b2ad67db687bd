using Engine;

namespace Game;

/// <summary>The saved record of one place: how many days the shop has spent there, and what it has sold.</summary>
public sealed class LocationData : IRangeChecked
{
    /// <summary>The number of days that were finished at the place.</summary>
    public int daysAtLocation;

    /// <summary>The number of books sold at the place, indexed by <see cref="Genre"/>.</summary>
    public int[] soldBooks = new int[GenreUtility.GENRE_COUNT];

    bool IRangeChecked.IsInRange => daysAtLocation >= 0 && soldBooks.Length == GenreUtility.GENRE_COUNT;
}
