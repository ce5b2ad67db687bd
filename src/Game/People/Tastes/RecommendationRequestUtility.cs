using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Picks the taste of a visitor who asks for advice. Tastes that many shelved books fit are likelier, and one that none
/// fits is never picked.
/// </summary>
public static class RecommendationRequestUtility
{
    /// <summary>The fit from which a recommended book is sold, and the fit from which it delights.</summary>
    public const float RECOMMENDATION_SUCCESS_THRESHOLD = 0, RECOMMENDATION_EXCITED_THRESHOLD = 0.5f;

    const int _MAX_BOOK_SAMPLE = 150;

    /// <summary>The weight that a taste gains in the pick for each success point of the shelved books.</summary>
    public static float EasinessFactor = 10;

    /// <summary>
    /// The number of success points from which further books that fit no longer make a taste likelier.
    /// </summary>
    public static int MaxSuccessweight = 15;

    static readonly List<int> calculatedWeights = new(64);
    static readonly List<BookProfile> books = new(40);
    static readonly List<BookTasteProfile> topTasteProfiles = [], baseTasteProfiles = [];

    /// <summary>
    /// Picks the top and base profile for a visitor who looked for a genre. Fails if there is no top profile that a
    /// shelved book fits, or if the pair has no wish to mention.
    /// </summary>
    /// <param name="weight">The weight with which the last of the profiles was picked.</param>
    public static bool GetIdealPair(
        BaseArchetype? archetype,
        Genre genre,
        [NotNullWhen(true)] out BookTasteProfile? top,
        out BookTasteProfile? baseProfile,
        out int weight)
    {
        top = baseProfile = null;
        weight = 0;
        if (!TryGetTopTasteProfiles(archetype, genre, topTasteProfiles))
        {
            Log.Warning($"Could not find result for {archetype}");
            return false;
        }

        Inventory.Instance.shelfManager.GetBooks(books);
        var pickedTop = Pick(topTasteProfiles, WeighTop, ref weight);
        if (pickedTop is null)
        {
            Log.Warning($"Did not find any objects for {archetype}");
            return false;
        }

        top = pickedTop;
        if (TryGetBaseProfiles(archetype, baseTasteProfiles))
            baseProfile = Pick(baseTasteProfiles, WeighBase, ref weight);
        return top.CanExpressSomethingPositively(baseProfile);

        static int WeighTop(BookTasteProfile candidate) => GetDifficultyEvaluation(candidate, null);

        int WeighBase(BookTasteProfile candidate) =>
            pickedTop.CanExpressSomethingPositively(candidate) ? GetDifficultyEvaluation(pickedTop, candidate) : 0;
    }

    /// <summary>
    /// Fills a list with the available top profiles of an archetype and its ancestors; a story character who has any
    /// does not inherit more. If there are none, it takes all top profiles of the genre.
    /// </summary>
    public static bool TryGetTopTasteProfiles(BaseArchetype? archetype, Genre genre, List<BookTasteProfile> profiles)
    {
        profiles.Clear();
        for (var level = archetype; level is not null; level = level.archetype)
        {
            profiles.AddRange(GetAvailableProfiles(TasteProfileLayer.Top, level));
            if (level is Character && profiles.Count > 0) break;
        }

        if (profiles.Count == 0)
            profiles.AddRange(CMSManager.GetAtomsOfType<BookTasteProfile>(TasteProfileLayer.Top, genre));
        return profiles.Count > 0;
    }

    /// <summary>
    /// Fills a list with the available base profiles of an archetype or its nearest ancestor with any.
    /// </summary>
    public static bool TryGetBaseProfiles(BaseArchetype? archetype, List<BookTasteProfile> profiles)
    {
        profiles.Clear();
        for (var level = archetype; level is not null && profiles.Count == 0; level = level.archetype)
            profiles.AddRange(GetAvailableProfiles(TasteProfileLayer.Base, level));
        return profiles.Count > 0;
    }

    /// <summary>Returns the success points of some books: 1 for each that sells, and 3 more if it delights.</summary>
    public static int SuccessCombination(int successes, int greatSuccesses) => successes + 3 * greatSuccesses;

    /// <summary>Returns how well a book fits a pair of taste profiles, from -1 to 1.</summary>
    public static float GetSuccessFactor(BookProfile book, BookTasteProfile top, BookTasteProfile? baseProfile) =>
        new TasteWeights(top.GetTasteEntries(baseProfile)).GetSuccessFactor(book);

    /// <summary>Draws a book from all catalogues, strongly preferring those that fit a pair of profiles best.</summary>
    public static bool TryGetFavoriteBookWeighted(
        BookTasteProfile top, BookTasteProfile? baseProfile, [NotNullWhen(true)] out BookProfile? book)
    {
        var taste = new TasteWeights(top.GetTasteEntries(baseProfile));
        int weight = 0;
        book = Pick([.. BookProfileMap.GetAllAvailableBooks()], (BookProfile candidate) =>
        {
            float fit = MathF.Max(0, taste.MatrixMultiplication(candidate.weights));
            return (int)MathF.Round(10 * MathF.Pow(fit, 5));
        }, ref weight);
        return book is not null;
    }

    /// <summary>
    /// Returns a random index by weight, or -1 if the weights add up to 0 or less. A negative weight is never picked,
    /// and takes its amount from the chances of the last.
    /// </summary>
    public static int GetIndexWeighted(ReadOnlySpan<int> weights)
    {
        int seed = Rng.Int(int.MinValue, int.MaxValue);
        int total = 0;
        foreach (int weight in weights) total += weight;
        return total <= 0 ? -1 : CMSManager.GetIndexWeighted(weights, Math.Abs(seed % total));
    }

    /// <summary>Returns the weight of a pair of profiles in the pick, from the shelved books that fit it.</summary>
    static int GetDifficultyEvaluation(BookTasteProfile top, BookTasteProfile? baseProfile)
    {
        var taste = new TasteWeights(top.GetTasteEntries(baseProfile));
        int points = 0;
        for (int i = 0; i < Math.Min(books.Count, _MAX_BOOK_SAMPLE); i++)
        {
            float fit = taste.MatrixMultiplication(books[i].weights);
            points += SuccessCombination(
                fit >= RECOMMENDATION_SUCCESS_THRESHOLD ? 1 : 0, fit >= RECOMMENDATION_EXCITED_THRESHOLD ? 1 : 0);
            if (points >= MaxSuccessweight) break;
        }

        if (points == 0) return 0;

        return top.priority + (baseProfile?.priority ?? 0) + (int)MathF.Round(EasinessFactor * points);
    }

    static T? Pick<T>(List<T> candidates, Func<T, int> weigh, ref int pickedWeight) where T : class
    {
        calculatedWeights.Clear();
        foreach (var candidate in candidates) calculatedWeights.Add(weigh(candidate));

        int index = GetIndexWeighted(CollectionsMarshal.AsSpan(calculatedWeights));
        if (index < 0) return null;

        pickedWeight = calculatedWeights[index];
        return candidates[index];
    }

    static IEnumerable<BookTasteProfile> GetAvailableProfiles(TasteProfileLayer layer, BaseArchetype archetype) =>
        CMSManager.GetAtomsOfType<BookTasteProfile>(layer, archetype).Where(static profile => profile.IsAvailable);
}
