using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Balance;

/// <summary>
/// Words requests of everybody who can ask for a book, and answers each with all shelved books that grant what was said
/// and have nothing that was refused.
/// </summary>
sealed class AdviceTrial
{
    const int RequestsPerDay = 20;

    static readonly int[] shelfSizes = [24, 48, 84];

    readonly SortedDictionary<string, AdviceTally> byAsker = [], byWords = [];
    readonly SortedDictionary<int, ShelfTally> bySize = [];
    readonly AdviceTally all = new();
    readonly List<BookProfile> shelved = [];

    /// <summary>Whether every visitor was delighted, or the player could see why not.</summary>
    public bool IsFair => all.Unfair == 0;

    public void Run(int requests)
    {
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Rng.Source = new(1);
        VisitorTemplate[] ordinary = [.. CMSManager.GetAtomsOfType<VisitorTemplate>()];
        VisitorTemplate[] friends = [.. CMSManager.AllAssets.OfType<SpecialVisitorTemplate>()];
        BookTasteProfile[] tastesOfStory =
            [.. CMSManager.GetAtomsOfType<BookTasteProfile>().Where(static taste => taste.targets is [] or [CharactersTop])];

        for (int i = 0; i < requests; i++)
        {
            if (i % RequestsPerDay == 0) BeginDay(shelfSizes[i / RequestsPerDay % shelfSizes.Length]);

            // Of ten requests, one is a friend's, and one is made in a dialogue, which adds no base to the taste.
            if (i % 10 == 0) Answer("in dialogues", new(new(Cards.RandomEntry(tastesOfStory)!, null), null));
            else if (i % 10 == 1) Ask("friends", Cards.RandomEntry(friends)!);
            else Ask("ordinary visitors", Cards.RandomEntry(ordinary)!);
        }
    }

    public void Print(TextWriter output)
    {
        AdviceTally.PrintHead(output);
        foreach (var (name, tally) in byAsker.Concat(byWords)) tally.Print(name, output);
        all.Print("all", output);

        output.WriteLine();
        ShelfTally.PrintHead(output);
        foreach (var (size, tally) in bySize) tally.Print(size, output);
    }

    static T GetOrAdd<TKey, T>(SortedDictionary<TKey, T> tallies, TKey key) where TKey : notnull where T : new() =>
        tallies.TryGetValue(key, out var tally) ? tally : tallies[key] = new();

    /// <summary>Begins the next day, in its weather, with a number of books of random genres on the shelves.</summary>
    void BeginDay(int books)
    {
        Date.Today.Add(1);
        TestShop.Stock([.. Enumerable.Range(0, books).Select(static _ => (GenreUtility.GetRandom(), 1))]);
        Inventory.Instance.shelfManager.GetBooks(shelved);
    }

    void Ask(string asker, VisitorTemplate visitor)
    {
        var genre = Dice.RollD2() ? visitor.preference01 : visitor.preference02;
        var taste = visitor.GetInstance(genre)!;
        Answer(asker, new(taste, visitor));
        if (!visitor.IsCharacter) GetOrAdd(bySize, shelved.Count).Add(taste, genre, shelved);
    }

    void Answer(string asker, RecommendationRequest request)
    {
        var spoken = request.SpokenEntries;
        var results = shelved.Distinct()
            .Except(request.mentionedBooks)
            .Where(book => spoken.All(entry => book.HasAttribute(entry.attribute) != entry.IsNegative))
            .Select(Judge)
            .ToList();

        string words = $"{request.SpokenWishes} said, {spoken.Count - request.SpokenWishes} refused";
        foreach (var tally in (AdviceTally[])[all, GetOrAdd(byAsker, asker), GetOrAdd(byWords, words)]) tally.Add(results);

        RecommendationResult Judge(BookProfile book)
        {
            var answer = new RequestContext(request, null);
            answer.SetBookProfileDebugOnly(book);
            return answer.GetResult();
        }
    }
}
