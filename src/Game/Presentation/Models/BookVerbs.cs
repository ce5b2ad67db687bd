using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The game's own commands for the text files that describe 3D models: "books" fills a shelf with instanced books, and
/// "mark" extrudes the icon of a book genre.
/// </summary>
public static class BookVerbs
{
    /// <summary>
    /// The key under which a 3D model lists its instanced books. The shader data of a book are its palette colour
    /// index, its genre, a random number from 0 to 1, and the index of its title.
    /// </summary>
    public const string InstanceKind = "book";

    public const int TitlesPerGenre = 12;

    const int TitleStride = 5;                  // coprime with the title count, so that every title gets its turn
    const float Spacing = 0.003f;               // metres between neighbouring books

    /// <summary>
    /// Registers the "books" and "mark" commands with the parser of 3D model recipe files. Call before loading any
    /// such file.
    /// </summary>
    public static void AddTo(ModelRecipes recipes, MoodTable moods)
    {
        recipes.Verbs["books"] = new("PAINT width [height depth]", (builder, line) => FillShelf(builder, line, moods))
        {
            OptionalModifiers = ["fill"],
            Validate = (_, paints) => ValidateGenres(paints, moods),
        };
        recipes.Verbs["mark"] = new("PAINT PAINT size", (builder, line) => BuildGenreIcon(builder, line, moods))
        {
            Validate = (_, paints) => ValidateGenres(paints[..1], moods),
        };
    }

    /// <summary>Returns the book genre that has the same name as an entry of the 3D models' colour palette.</summary>
    static Genre GetGenre(int paint, MoodTable moods) => Enum.Parse<Genre>(moods.Paints[paint], ignoreCase: true);

    /// <summary>
    /// Returns an error message if one of the given palette colours is not named after a book genre, and otherwise
    /// null.
    /// </summary>
    static string? ValidateGenres(int[] paints, MoodTable moods)
    {
        string[] genres = [.. moods.Paints.Where(paint => Enum.TryParse<Genre>(paint, ignoreCase: true, out _))];
        string? invalid = paints.Select(paint => moods.Paints[paint]).Except(genres).FirstOrDefault();
        return invalid is null ? null : $"'{invalid}' is not a genre: there are {string.Join(", ", genres)}";
    }

    static void BuildGenreIcon(ModelBuilder builder, Clause line, MoodTable moods)
    {
        string genre = GetGenre(builder.Paints[0], moods).ToLowerName();
        builder.Paint = builder.Paints[1];
        builder.AddExtrusion(Contours.FromPicture($"icons/plain/genre-{genre}", size: line[0]), thickness: 0.01f);
    }

    /// <summary>
    /// Fills a 3D model's shelf from left to right with instanced books of random size and genre. Now and then a book
    /// leans on its left neighbour and is followed by a gap.
    /// </summary>
    static void FillShelf(ModelBuilder builder, Clause line, MoodTable moods)
    {
        float halfWidth = line[0] / 2;
        float shelfHeight = line[1, 0.34f];
        float shelfDepth = line[2, 0.22f];
        float fill = line.NumberOf("fill", 0.94f);
        var random = builder.Random;
        var shelfTransform = builder.Transform;

        builder.Model.Instances.TryAdd(InstanceKind, []);
        var books = builder.Model.Instances[InstanceKind];

        float x = -halfWidth;
        while (true)
        {
            int paint = builder.Paints[random.Next(builder.Paints.Length)];
            float thickness = NextInRange(0.05f, 0.086f);
            float height = shelfHeight * NextInRange(0.76f, 0.98f);
            float depth = shelfDepth * NextInRange(0.85f, 1);
            bool hasGap = random.NextSingle() > fill;
            float leanAngle = hasGap && x > -halfWidth ? NextInRange(0.1f, 0.22f) : 0;
            float baseX = x + height * MathF.Sin(leanAngle);
            if (baseX + thickness > halfWidth) break;

            builder.Transform = Matrix4x4.CreateScale(thickness, height, depth)
                * Matrix4x4.CreateTranslation(thickness / 2, 0, 0)
                * Matrix4x4.CreateRotationZ(leanAngle)
                * Matrix4x4.CreateTranslation(baseX, 0, -0.02f * random.NextSingle())
                * shelfTransform;

            int genre = (int)GetGenre(paint, moods);
            int booksOfGenre = books.Count(book => book.ShaderData.Y == genre);
            int title = genre * TitlesPerGenre + booksOfGenre * TitleStride % TitlesPerGenre;
            books.Add(new(builder.InstanceTransform, new(paint, genre, random.NextSingle(), title)));

            x = baseX + thickness + Spacing + (hasGap ? thickness * NextInRange(0.6f, 2.6f) : 0);
        }

        float NextInRange(float min, float max) => min + (max - min) * random.NextSingle();
    }
}
