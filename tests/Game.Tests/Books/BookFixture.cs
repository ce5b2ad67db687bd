using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Base class of tests on a few made-up books and tastes, whose attributes are named by single letters.
/// </summary>
public abstract class BookFixture : GameTest
{
    readonly Dictionary<char, BookAttribute> attributes = [];

    /// <summary>Makes some assets the game's whole content, and starts them as the game does.</summary>
    protected static void Load(params Asset[] assets)
    {
        CMSManager.BuildCMSTree(assets);
        BookProfileMap.LoadBookProfileMaps();
        CMSManager.SetupCMSAtoms().Wait();
    }

    protected static BookProfileMap Catalogue(string name, params BookProfile[] books) =>
        new() { name = name, loadingBehavior = new FixedReference { serializedProfiles = [.. books] } };

    /// <summary>Creates a crime book that has an attribute for each of some letters.</summary>
    protected BookProfile Book(string letters, string name = "")
    {
        var book = new BookProfile
        {
            name = name == "" ? $"book_{letters}" : name,
            title = "Title_ColdTea",
            description = "Blurb_ColdTea",
            mainGenres = [Genre.Crime],
            tags = [.. letters.Select(GetAttribute)],
        };
        book.Setup();
        return book;
    }

    /// <summary>
    /// Creates a taste from entries such as "A:3:-0.4 C:-1": attribute, weight and penalty multiplier.
    /// </summary>
    protected BookTasteProfile Taste(string entries) => new()
    {
        name = $"taste_{entries}",
        tasteEntries =
        [
            .. entries.Split(' ').Select(static entry => entry.Split(':')).Select(parts => new BookTasteEntry
            {
                attribute = GetAttribute(parts[0][0]),
                weight = Parse(parts[1]),
                penaltyMultiplier = parts.Length > 2 ? Parse(parts[2]) : 0,
            }),
        ],
    };

    static float Parse(string number) => float.Parse(number, System.Globalization.CultureInfo.InvariantCulture);

    // The slots are spread out, so that the fit has to add up all parts of its vectors.
    BookAttribute GetAttribute(char letter)
    {
        if (!attributes.ContainsKey(letter))
            attributes[letter] = new() { name = $"{letter}", index = (letter - 'A') * 21 % 64 };
        return attributes[letter];
    }
}
