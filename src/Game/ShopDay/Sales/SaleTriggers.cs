using Engine;
using Framework;

namespace Game;

/// <summary>A trigger that fires when a visitor goes through a special step of a sale, such as wrapping.</summary>
public sealed class OnSpecialSale : TriggerCondition
{
    /// <summary>The name of the <see cref="SpecialSaleStep"/>, in any casing.</summary>
    [NameOf<SpecialSaleStep>(nameof(SaleTest.name), IgnoresCase = true)] public string saleName = "";

    public LocalizedString saleDescription = "Empty";

    public override string GetDescription() => saleDescription.GetProperty();

    protected override void InternalSetup() => SpecialSaleStep.onAppliedState += Check;
    protected override void InternalDisposing() => SpecialSaleStep.onAppliedState -= Check;

    void Check(string step, SaleContext context)
    {
        if (step.Equals(saleName, StringComparison.OrdinalIgnoreCase)) Invoke();
    }
}

/// <summary>A trigger that fires when a visitor of an archetype has found a book of one genre without advice.</summary>
public sealed class OnSaleToArchetype : TriggerCondition
{
    /// <summary>The sold book's genre, or <c>All</c>.</summary>
    public Genre genre;

    public required BaseArchetype archetype;

    public override string GetDescription()
    {
        string key = genre is Genre.All ? "Condition_On_Sale_To_Any_Genre" : "Condition_On_Sale_To";
        return key.Localize(
            new StaticReplacementPair("$Genre", genre.ToGenreString()),
            new StaticReplacementPair("$Archetype", archetype.GetLocalizedName()));
    }

    protected override void InternalSetup() => SaleManager.onSaleSuccess += Check;
    protected override void InternalDisposing() => SaleManager.onSaleSuccess -= Check;

    void Check(SaleContext context)
    {
        bool isGenre = genre is Genre.All || genre == context.Genre;
        if (context.LastTest is BookSaleTestBase && isGenre && context.Template.IsArchetype(archetype)) Invoke();
    }
}

/// <summary>A trigger that fires for the successful or failed sale tests that pass a set of filters.</summary>
public sealed class OnSaleTestDetailed : TriggerCondition
{
    /// <summary>The outcomes for which the trigger fires.</summary>
    public bool mustBeSuccessful = true, mustBeFailed;

    public bool caresAboutGenre = true;

    /// <summary>The genres that the visitor looked for. <c>All</c> matches every genre.</summary>
    [SwitchedBy(nameof(caresAboutGenre))] public ComparableCollection<Genre> genres = new();

    public bool caresAboutArchetype;
    [SwitchedBy(nameof(caresAboutArchetype))] public ComparableCollection<BaseArchetype> archetypes = new();

    /// <summary>Whether the number of books that the visitor bought before is compared.</summary>
    public bool caresAboutSuccesiveSaleCount;

    public CompareType succesiveCountComparison = CompareType.Equal;
    [SwitchedBy(nameof(caresAboutSuccesiveSaleCount))] public int succesiveCount;
    public LocalizedString description = "Empty";

    public override string GetDescription() => description.GetProperty();

    protected override void InternalSetup()
    {
        if (mustBeSuccessful) SaleManager.onSaleSuccess += Check;
        if (mustBeFailed) SaleManager.onSaleFailed += Check;
    }

    protected override void InternalDisposing()
    {
        SaleManager.onSaleSuccess -= Check;
        SaleManager.onSaleFailed -= Check;
    }

    void Check(SaleContext context)
    {
        if (MatchesGenre(context) && MatchesArchetype(context) && MatchesCount(context)) Invoke();
    }

    bool MatchesGenre(SaleContext context)
    {
        if (!caresAboutGenre) return true;

        return context.LastTest is BookSaleTestBase
            && genres.Compare(genre => genre is Genre.All || genre == context.Genre);
    }

    bool MatchesArchetype(SaleContext context) =>
        !caresAboutArchetype || archetypes.Compare(context.Template.IsArchetype);

    bool MatchesCount(SaleContext context) =>
        !caresAboutSuccesiveSaleCount || Comparisons.Compare(context.Count, succesiveCount, succesiveCountComparison);
}
