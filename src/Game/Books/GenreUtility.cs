using Engine;
using Framework;

namespace Game;

/// <summary>Names, icons, colours, parsing and cycling of book genres.</summary>
public static class GenreUtility
{
    /// <summary>The number of real book genres. Arrays with an entry for each genre have this length.</summary>
    public const int GENRE_COUNT = 7;

    /// <summary>The seven real book genres in enum order, without <c>None</c> and <c>All</c>.</summary>
    public static readonly Genre[] All =
        [Genre.Crime, Genre.Drama, Genre.Fact, Genre.Fantasy, Genre.Classic, Genre.Kids, Genre.Travel];

    /// <summary>Returns whether a genre is one of the seven that books have, not <c>None</c> or <c>All</c>.</summary>
    public static bool IsReal(this Genre genre) => genre is > Genre.None and < Genre.All;

    /// <summary>Returns whether a genre is one of the seven that books have, and logs a warning if not.</summary>
    public static bool IsRealOrWarn(this Genre genre)
    {
        if (!genre.IsReal()) Log.Warning($"There are no books of the genre {genre}.");
        return genre.IsReal();
    }

    /// <summary>Returns a genre's name in the current language.</summary>
    public static string ToGenreString(this Genre genre) => genre.ToSpriteKey().Localize();

    /// <summary>Returns the key under which a genre's name, and with it its icon, is found.</summary>
    public static string ToSpriteKey(this Genre genre) => $"Genre_{genre}";

    /// <summary>
    /// Returns a genre's icon in the player's colour. A language can replace the icon with one of its own.
    /// </summary>
    public static Picture ToSprite(this Genre genre)
    {
        bool hasOwnIcon = $"Icon_{genre.ToSpriteKey()}".TryLocalize(out string address);
        return genre.Paint(hasOwnIcon ? Picture.FromText(address) : $"icons/genre-{genre.ToLowerName()}");
    }

    /// <summary>Returns the setting in which the player chooses a genre's colour.</summary>
    public static SettingID ToSettingID(this Genre genre) => SettingID.CrimeColor + (int)genre;

    /// <summary>Returns a genre's colour from the player's settings, or magenta if it is not a real genre.</summary>
    public static Colour ToColor(this Genre genre) => genre.ToSettingID().GetValue(Colour.Magenta);

    /// <summary>Returns a genre's entry of an array with one count for each genre; for <c>All</c>, their sum.</summary>
    public static int CountIn(this Genre genre, int[] counts) =>
        genre is Genre.All ? counts.Sum() : genre.IsReal() ? counts[(int)genre] : 0;

    /// <summary>
    /// Logs a list with one number or counter for each genre, with the genres' names in the current language.
    /// </summary>
    public static void LogGenres<T>(IEnumerable<T> values)
    {
        var lines = values.Select(static (value, genre) => $"{((Genre)genre).ToGenreString()}: {value}");
        Log.Message(string.Join(Environment.NewLine, lines));
    }

    public static Genre GetRandom() => Cards.RandomEntry(All);

    /// <summary>Converts any integer to one of the seven book genres by wrapping it around.</summary>
    public static Genre AsGenre(int value) => (Genre)Mathg.Modulo(value, GENRE_COUNT);

    public static Genre NextGenre(this Genre genre) => AsGenre((int)genre + 1);
    public static Genre PrevGenre(this Genre genre) => AsGenre((int)genre - 1);

    /// <summary>Creates an array of genres in which every entry is <c>None</c>, as on an empty shelf.</summary>
    public static Genre[] GetEmptyArrayOfSize(int size)
    {
        var genres = new Genre[size];
        Array.Fill(genres, Genre.None);
        return genres;
    }

    /// <summary>Returns whether a text is the exact, case-sensitive name of one of the seven real genres.</summary>
    public static bool IsGenre(string name) => All.Any(genre => name == $"{genre}");

    /// <summary>Parses a genre's name, ignoring case. An unknown name gives the fallback.</summary>
    public static Genre ToGenre(string name, Genre fallback = Genre.Crime) => Enum.GetValues<Genre>()
        .FirstOrDefault(genre => name.Equals($"{genre}", StringComparison.OrdinalIgnoreCase), fallback);
}
