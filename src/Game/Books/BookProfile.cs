using System.ComponentModel.DataAnnotations;
using Engine;
using Framework;

namespace Game;

/// <summary>An asset for one book title: its texts, its genres and the attributes that tastes refer to.</summary>
public sealed class BookProfile : Asset, ITooltip
{
    const int LastPublicDomainYear = 1900;

    /// <summary>A developers' switch that withdraws every real book published after 1900.</summary>
    public static bool publicDomainBooksOnly;

    /// <summary>The book's title. A second wording of the text, if there is one, is the subtitle.</summary>
    [RequiredInContent] public LocalizedString title = "";

    [RequiredInContent] public LocalizedString author = "";
    [RequiredInContent] public LocalizedString description = "";

    /// <summary>The number of pages, or -1 if it is not given.</summary>
    [Range(1, int.MaxValue)] public int pages = -1;

    /// <summary>
    /// The year of publication. Negative years are before the common era, and one that is yet to come is the present one.
    /// </summary>
    [Range(-9999, 9999)] public int published = 2000;

    public BookAttribute[] tags = [];
    [RequiredInContent, DeniedValues(Genre.All)] public Genre[] mainGenres = [];

    /// <summary>Whether the book was invented for the game.</summary>
    public bool isFake;

    /// <summary>The labels by which catalogues that use <see cref="LoadByLabel"/> find this book.</summary>
    public string[] labels = [];

    readonly float[] slots = new float[BookAttribute.SlotCount];

    /// <summary>The book's attributes as a vector: 1 in the slot of each that it has, and 0 elsewhere.</summary>
    public ReadOnlySpan<float> weights => slots;

    /// <summary>Whether the book is marked as being for grown-ups.</summary>
    public bool IsMatureReading => Array.Exists(tags, static attribute => attribute.IsMatureReading);

    /// <summary>Builds the book's attribute vector. Called by each catalogue that lists the book.</summary>
    public void Setup()
    {
        Array.Clear(slots);
        foreach (var attribute in tags) slots[attribute.index] = 1;
    }

    public bool HasAttribute(BookAttribute attribute) => Array.IndexOf(tags, attribute) >= 0;

    /// <summary>Returns whether the book can be shelved now: the current language has its title and blurb.</summary>
    public bool IsAvailableInLanguage()
    {
        bool isWithdrawn = publicDomainBooksOnly && !isFake && published > LastPublicDomainYear;
        return !isWithdrawn && title.Exists && description.Exists;
    }

    public string GetTitleLocalized() => title.GetFirst();
    public string GetAuthorLocalized() => author.GetPropertyClean();
    public string GetDescriptionLocalized() => description.GetPropertyClean();

    /// <summary>Returns the book's title as rich text, followed by its subtitle if it has one.</summary>
    public string GetTitleAndSubtitle() =>
        title.Entries > 1 ? "Format_Title_Subtitle".Localize(GetTitlePairs()) : GetTitleLocalized();

    /// <summary>Returns the substitutions for "$Title" and "$Subtitle". A missing subtitle is empty.</summary>
    public BaseReplacementPair[] GetTitlePairs() =>
    [
        new DynamicReplacementPair(BaseReplacementPair.TITLE, GetTitleLocalized),
        new DynamicReplacementPair("$Subtitle", () => title.Entries > 1 ? title.GetVariant(1) : ""),
    ];

    /// <summary>
    /// Returns the year of publication as text. It is never later than the year on the player's clock.
    /// </summary>
    public string GetPublishedLocalized()
    {
        int year = Math.Min(published, DateTime.Now.Year);
        if (year > 0) return year.ToIntString();

        // There is no year 0.
        return "YEAR_BCE_FORMAT".Localize(new StaticReplacementPair("$Year", Math.Max(1, -year).ToIntString()));
    }

    /// <summary>
    /// Returns the substitutions for "$Title", "$Author", "$Pages" (if they are given), "$Year" and "$ReadingAge".
    /// </summary>
    public IEnumerable<BaseReplacementPair> GetReplacementPairs()
    {
        yield return new StaticReplacementPair(BaseReplacementPair.TITLE, GetTitleLocalized());
        yield return new StaticReplacementPair(BaseReplacementPair.AUTHOR, GetAuthorLocalized());
        if (pages > 0) yield return new StaticReplacementPair("$Pages", pages.ToIntString());
        yield return new StaticReplacementPair("$Year", GetPublishedLocalized());

        string readingAgeKey = IsMatureReading ? "Mature_Reading" : "Empty";
        yield return new StaticReplacementPair("$ReadingAge", readingAgeKey.Localize());
    }

    public TooltipData GetTooltipData() => new(GetTitleLocalized(), GetDescriptionLocalized());
}
