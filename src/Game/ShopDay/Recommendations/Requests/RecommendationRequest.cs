using Engine;
using Framework;
using static Framework.LocaLutTags;

namespace Game;

/// <summary>
/// What a visitor asks for: two or three entries of their taste, put into words in the current language. A request
/// never changes once it is made.
/// </summary>
public sealed class RecommendationRequest
{
    /// <summary>
    /// The share of all wishes from which an entry is said with emphasis: alone, and as one of a pair.
    /// </summary>
    const float _SEVERITY_THRESHOLD = 0.75f, _COMBINED_SEVERITY_THRESHOLD = 0.45f;

    const float FavoriteBookRandomness = 0.2f;

    static readonly string[] phraseTokens = ["$First", "$Second", "$Third"];

    /// <summary>Words a request.</summary>
    /// <param name="template">The kind of visitor who asks, whose archetype colours the wording. May be null.</param>
    /// <param name="isRecorded">Whether to record in the run's history that the taste was asked for.</param>
    public RecommendationRequest(BookTasteProfileInstance taste, VisitorTemplate? template, bool isRecorded = true)
    {
        source = taste;
        visitorTemplate = template;
        if (isRecorded) taste.SetOccuredRequest();

        var entries = ChooseEntries();
        SpokenEntries = [.. entries];
        var phrases = Phrase(entries);
        string text = Situation().Add(GetCombiner(entries)).GetMatch().GetModifiedProperty([.. phrases]);

        var reader = taste.archetype as Character;
        if (reader is not null) mentionedBooks = reader.GetOwnedBooks();

        bool hasRoomForBook = entries.Count < 2 || (entries.Count == 2 && Dice.RollD2());
        if (hasRoomForBook && taste.TryGetFavoriteBook(out var book, FavoriteBookRandomness))
        {
            mentionedBooks = [book, .. mentionedBooks.Except([book])];
            reader?.AddOwnedBook(book);
            text += " " + Situation().Add(Request_Book).GetMatch().GetModifiedProperty(
                new StaticReplacementPair(BaseReplacementPair.AUTHOR, book.GetAuthorLocalized()),
                new StaticReplacementPair(BaseReplacementPair.TITLE, book.GetTitleLocalized()));
        }

        var flavour = Situation().Add(Request_Flavour).GetMatch();
        description = flavour.GetModifiedProperty(new StaticReplacementPair("$Grammar", text)).Trim(' ');
    }

    /// <summary>The request as the player reads it, in rich text.</summary>
    public string description { get; }

    /// <summary>
    /// The books that the visitor owns, because they say so or have bought them here. The one of which the request speaks
    /// comes first. Recommending any of them fails.
    /// </summary>
    public IReadOnlyList<BookProfile> mentionedBooks { get; } = [];

    /// <summary>The wishes and refusals that the request puts into words.</summary>
    public IReadOnlyList<BookTasteEntry> SpokenEntries { get; }

    public int SpokenWishes => SpokenEntries.Count(static entry => !entry.IsNegative);

    /// <summary>The taste by which an answer to the request is judged.</summary>
    public BookTasteProfileInstance source { get; }

    public VisitorTemplate? visitorTemplate { get; }

    /// <summary>
    /// Words the same taste afresh, as after a change of language. This is not recorded as a new request.
    /// </summary>
    public RecommendationRequest Regenerate() => new(source, visitorTemplate, isRecorded: false);

    /// <summary>
    /// Returns the tag of the sentence that joins the phrases: with "but" if wishes and refusals mix.
    /// </summary>
    static LocaLutTags GetCombiner(List<BookTasteEntry> entries)
    {
        int refusals = entries.Count(static entry => entry.IsNegative);
        bool isMixed = refusals > 0 && refusals < entries.Count;
        switch (entries.Count)
        {
            case 1: return Combiner_And_One;
            case 2: return isMixed ? Combiner_But_Two : Combiner_And_Two;
            case 3: return isMixed ? Combiner_But_Three : Combiner_And_Three;
            default:
                Log.Warning("No entries are in this request, this should not happend");
                return Combiner_None;
        }
    }

    static bool IsSevere(BookTasteEntry entry, float totalWeight, float threshold) =>
        entry.WeightMagnitude / totalWeight >= threshold;

    static void LogSeverity(BookTasteEntry entry, float totalWeight, float threshold)
    {
        string severity = IsSevere(entry, totalWeight, threshold) ? "Severe" : "not Severe";
        Log.Message($"{entry.attribute.name} is {severity} with a weight of {entry.weight} "
            + $"and magnitude of {entry.WeightMagnitude}. The total weight was {totalWeight}");
    }

    /// <summary>Chooses the entries to mention, in the order in which they are said.</summary>
    List<BookTasteEntry> ChooseEntries()
    {
        var all = source.GetTasteEntries();
        int count = Math.Min(Rng.Int(2, 4), all.Count);

        // A wish that changes no book's score is not worth saying.
        var mentionable = all.Where(static entry =>
            entry.displayInRequest && (entry.IsNegative || entry.WeightMagnitude > 0));
        var lead = mentionable.Where(static entry => !entry.IsNegative).MaxBy(static entry => entry.WeightMagnitude);
        if (lead is null)
        {
            Log.Warning("Could not find a positive request, this request is is only negative, "
                + "this is not supposed to happen!");
        }

        List<BookTasteEntry> entries =
        [
            .. mentionable
                .OrderByDescending(entry => entry == lead ? float.PositiveInfinity : entry.SortMagnitude)
                .Take(count),
        ];

        // Of three, the two of a kind come first, and the odd one follows the "but".
        int refusals = entries.Count(static entry => entry.IsNegative);
        if (count < 3 || refusals == 0 || refusals == entries.Count) return entries;

        return [.. entries.OrderBy(entry => refusals == 2 ? entry.weight : -entry.weight)];
    }

    /// <summary>
    /// Returns the substitutions for "$First", "$Second" and "$Third". Two wishes that have a phrase in common are said
    /// as one, and the second is removed from the list.
    /// </summary>
    List<BaseReplacementPair> Phrase(List<BookTasteEntry> entries)
    {
        float total = MathF.Max(1, source.GetTasteEntries().Sum(static entry => MathF.Max(0, entry.weight)));
        List<BaseReplacementPair> phrases = [];
        for (int i = 0; i < entries.Count; i++)
        {
            var situation = i + 1 < entries.Count ? TryPair(entries[i], entries[i + 1], total) : null;
            if (situation is not null)
            {
                LogSeverity(entries[i], total, _COMBINED_SEVERITY_THRESHOLD);
                LogSeverity(entries[i + 1], total, _COMBINED_SEVERITY_THRESHOLD);
                entries.RemoveAt(i + 1);
            }
            else
            {
                situation = Situation().AddTaste(entries[i]);
                if (IsSevere(entries[i], total, _SEVERITY_THRESHOLD)) situation.Add(Severe);
                LogSeverity(entries[i], total, _SEVERITY_THRESHOLD);
            }

            phrases.Add(new StaticReplacementPair(phraseTokens[i], entries[i].attribute.FormulateRequest(situation)));
        }

        return phrases;
    }

    /// <summary>Returns the tags for saying two wishes in one phrase, or null if they do not go together.</summary>
    LocaTagRequest? TryPair(BookTasteEntry first, BookTasteEntry second, float totalWeight)
    {
        if (first.IsNegative || second.IsNegative) return null;

        bool isSevere = IsSevere(first, totalWeight, _COMBINED_SEVERITY_THRESHOLD);
        if (isSevere != IsSevere(second, totalWeight, _COMBINED_SEVERITY_THRESHOLD)) return null;

        var both = new LocaTagRequest().AddTaste(first).AddTaste(second);
        var situation = Situation().Add(both);
        if (isSevere) situation.Add(Severe);
        return situation.TryGetMatch(out var match) && match.Contains(both) ? situation : null;
    }

    LocaTagRequest Situation() => new LocaTagRequest().AddArchetype(visitorTemplate?.visitorArchetype);
}
