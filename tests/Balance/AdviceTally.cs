using Game;

namespace Balance;

/// <summary>How visitors took the books that granted all they had said, and had nothing that they had refused.</summary>
sealed class AdviceTally
{
    int requests, answers, delighted, explained;

    /// <summary>
    /// The answers that were less than delighted for no visible reason, or praised what the book lacks.
    /// </summary>
    public int Unfair => answers - delighted - explained;

    public static void PrintHead(TextWriter output) =>
        output.WriteLine($"{"",-20}{"requests",10}{"answers",10}{"delighted",11}{"explained",11}{"unfair",8}");

    /// <summary>Counts a request, and what came of every book that answered it.</summary>
    public void Add(IReadOnlyCollection<RecommendationResult> results)
    {
        requests++;
        answers += results.Count;
        delighted += results.Count(static result => IsDelighted(result) && PraisesWhatIsThere(result));
        explained += results.Count(static result => NamesUnspokenWish(result) && PraisesWhatIsThere(result));
    }

    public void Print(string name, TextWriter output) => output.WriteLine(
        $"{name,-20}{requests,10}{answers,10}{Share(delighted),11}{Share(explained),11}{Unfair,8}");

    static bool IsDelighted(RecommendationResult result) => result.emotion is RecommendationResultEmotion.Excited;

    static bool PraisesWhatIsThere(RecommendationResult result) =>
        result is not SuccessAttribute { entry: var reason } || result.bookProfile!.HasAttribute(reason.attribute);

    /// <summary>Returns whether the card names a wish that the book lacks, and that the visitor had not said.</summary>
    static bool NamesUnspokenWish(RecommendationResult result) =>
        result.MissedWish is { } wish
        && !result.bookProfile!.HasAttribute(wish)
        && result.request.SpokenEntries.All(entry => entry.attribute != wish);

    string Share(int count) => $"{100.0 * count / Math.Max(1, answers):0.0} %";
}
