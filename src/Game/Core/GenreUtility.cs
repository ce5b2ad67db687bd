using Engine;

namespace Game;

public static class GenreUtility
{
    /// <summary>The seven real ones, in their order.</summary>
    public static readonly Genre[] All = [Genre.Crime, Genre.Drama, Genre.Fact, Genre.Fantasy, Genre.Classic, Genre.Kids, Genre.Travel];

    public static string ToGenreString(this Genre genre) => $"Genre_{genre}".Localize();
    public static Picture ToSprite(this Genre genre) => $"icons/genre-{genre.ToString().ToLowerInvariant()}";

    /// <summary>The player's choice; magenta for what is no real genre.</summary>
    public static Colour ToColor(this Genre genre) => genre.ToSettingID().GetValue(Colour.Magenta);

    public static Genre GetRandom() => Cards.RandomEntry(All);

    /// <summary>Counts round in circles, so that every number is a genre.</summary>
    public static Genre AsGenre(int value) => (Genre)Mathg.Modulo(value, All.Length);
    public static Genre NextGenre(this Genre genre) => AsGenre((int)genre + 1);
    public static Genre PrevGenre(this Genre genre) => AsGenre((int)genre - 1);

    public static Genre[] GetEmptyArrayOfSize(int size)
    {
        var genres = new Genre[size];
        Array.Fill(genres, Genre.None);
        return genres;
    }

    /// <summary>One of the seven, spelled exactly.</summary>
    public static bool IsGenre(string name) => All.Any(genre => name == $"{genre}");

    /// <summary>By its name in any spelling; what names no genre is a crime.</summary>
    public static Genre ToGenre(string name) =>
        Enum.GetValues<Genre>().FirstOrDefault(genre => name.Equals($"{genre}", StringComparison.OrdinalIgnoreCase), Genre.Crime);
}
