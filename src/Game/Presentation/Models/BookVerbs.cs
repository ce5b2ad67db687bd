using System.Numerics;
using Engine;

namespace Game;

/// <summary>What recipes can say about books: "books" fills a shelf, "mark" cuts the sign of a genre out of card.</summary>
public static class BookVerbs
{
    /// <summary>The kind of thing that a book is in a <see cref="Model"/>. Its look: paint, genre, a number by chance, title.</summary>
    public const string InstanceKind = "book";
    public const int TitlesPerGenre = 12;

    const float Gap = 0.003f;

    public static void AddTo(ModelRecipes recipes, MoodTable moods)
    {
        recipes.Verbs["books"] = new("PAINT width [height depth]", (modeller, line) => Shelve(modeller, line, moods))
        {
            OptionalModifiers = ["fill"], Validate = (_, paints) => NoGenre(paints, moods),
        };
        recipes.Verbs["mark"] = new("PAINT PAINT size", (modeller, line) => Mark(modeller, line, moods)) { Validate = (_, paints) => NoGenre(paints[..1], moods) };
    }

    /// <summary>The paint of a genre bears its name.</summary>
    static Genre GenreOf(int paint, MoodTable moods) => Enum.Parse<Genre>(moods.Paints[paint], ignoreCase: true);

    static string? NoGenre(int[] paints, MoodTable moods)
    {
        string[] genres = [.. moods.Paints.Where(paint => Enum.TryParse<Genre>(paint, ignoreCase: true, out _))];
        return paints.Select(paint => moods.Paints[paint]).Except(genres).FirstOrDefault() is { } other
            ? $"'{other}' is no genre: there are {string.Join(", ", genres)}" : null;
    }

    static void Mark(ModelBuilder modeller, Clause line, MoodTable moods)
    {
        string genre = GenreOf(modeller.Paints[0], moods).ToString().ToLowerInvariant();
        modeller.Paint = modeller.Paints[1];
        modeller.AddExtrusion(Contours.FromPicture($"icons/plain/genre-{genre}", line[0]), 0.01f);
    }

    /// <summary>Books side by side, with gaps here and there; a gap's neighbour leans on the one before.</summary>
    static void Shelve(ModelBuilder modeller, Clause line, MoodTable moods)
    {
        float end = line[0] / 2, x = -end, height = line[1, 0.34f], depth = line[2, 0.22f], fill = line.NumberOf("fill", 0.94f);
        var (hand, shelf) = (modeller.Random, modeller.Transform);
        if (!modeller.Model.Instances.TryGetValue(InstanceKind, out var books)) modeller.Model.Instances[InstanceKind] = books = [];
        while (true)
        {
            int paint = modeller.Paints[hand.Next(modeller.Paints.Length)], genre = (int)GenreOf(paint, moods);
            float thick = Between(0.05f, 0.086f), high = height * Between(0.76f, 0.98f), deep = depth * Between(0.85f, 1);
            bool isGap = hand.NextSingle() > fill;
            float lean = isGap && x > -end ? Between(0.1f, 0.22f) : 0, foot = x + high * MathF.Sin(lean);
            if (foot + thick > end) break;
            modeller.Transform = Matrix4x4.CreateScale(thick, high, deep) * Matrix4x4.CreateTranslation(thick / 2, 0, 0) * Matrix4x4.CreateRotationZ(lean)
                * Matrix4x4.CreateTranslation(foot, 0, -0.02f * hand.NextSingle()) * shelf;
            int title = books.Count(book => book.ShaderData.Y == genre) * 5 % TitlesPerGenre;
            books.Add(new(modeller.InstanceTransform, new(paint, genre, hand.NextSingle(), genre * TitlesPerGenre + title)));
            x = foot + thick + Gap + (isGap ? thick * Between(0.6f, 2.6f) : 0);
        }

        float Between(float from, float to) => from + (to - from) * hand.NextSingle();
    }
}
