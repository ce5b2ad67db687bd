using Engine;

namespace Game;

public static class GenreUtility
{
    /// <summary>The seven real ones, in their order.</summary>
    public static readonly Genre[] All = [Genre.Crime, Genre.Drama, Genre.Fact, Genre.Fantasy, Genre.Classic, Genre.Kids, Genre.Travel];

    /// <summary>One for each genre; the player may choose others.</summary>
    public static readonly Colour[] Colours = ["#9C2B35", "#E4757C", "#3E71AD", "#57356C", "#F2BA4B", "#D3EABF", "#70B6D2"];

    public static string ToGenreString(this Genre genre) => $"Genre_{genre}".Localize();
    public static Picture ToSprite(this Genre genre) => $"icons/genre-{genre.ToString().ToLowerInvariant()}";
    public static Colour ToColor(this Genre genre) => genre is >= Genre.Crime and <= Genre.Travel ? Colours[(int)genre] : "#FF00FF";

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

    /// <summary>By its name in any spelling; what names no genre is a crime.</summary>
    public static Genre ToGenre(string name) =>
        Enum.TryParse<Genre>(name, ignoreCase: true, out var genre) && Enum.IsDefined(genre) ? genre : Genre.Crime;
}
