using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how book ids resolve to books, and how a book describes itself.</summary>
public sealed class BookCatalogueTests : BookFixture
{
    [Theory]
    [InlineData(0x0003_000A, "y1")]
    [InlineData(0x0004_0001, "y2")]
    [InlineData(0x0002_0005, "x3")]
    [InlineData(-1, "x1")]
    public void An_id_picks_a_catalogue_by_weight_and_then_a_book_in_order_of_name(int id, string expected)
    {
        Load(
            Catalogue("X", Book("", "x3"), Book("", "x1"), Book("", "x2")),
            Catalogue("Y", Book("", "y2"), Book("", "y1")));

        Assert.Equal(expected, BookProfileMap.GetBook(Genre.Crime, id)?.name);
        Assert.False(BookProfileMap.TryGetBook(Genre.Kids, id, out _));
        Assert.Contains("of the genre Kids", CaptureLog(static () => BookProfileMap.GetRandomBookID(Genre.Kids, [])));
    }

    [Theory]
    [InlineData(5, 2)]
    [InlineData(7, 4)]
    public void A_catalogue_weighs_its_books_times_its_multiplier_rounded_to_even(int books, int weight)
    {
        var catalogue = Catalogue("X", [.. Enumerable.Range(0, books).Select(i => Book("", $"book{i}"))]);
        catalogue.priorityMultiplier = 0.5f;
        Load(catalogue);

        Assert.Equal(weight, catalogue.GetPriorityGenre(Genre.Crime));
    }

    [Fact]
    public void A_catalogue_supplies_books_only_while_its_condition_holds_and_the_language_has_them()
    {
        var toggle = new ScriptableToggle { name = "toggle_Open" };
        var (modern, old, untranslated) = (Book("", "a"), Book("", "b"), Book("", "c"));
        (modern.published, old.published) = (1901, 1900);
        untranslated.description = "Blurb_Unwritten";
        var catalogue = Catalogue("X", modern, old, untranslated);
        catalogue.condition = toggle;
        Load(toggle, catalogue);
        Assert.Null(BookProfileMap.GetBook(Genre.Crime, 0));

        toggle.SetState(true);
        Assert.Equal([modern, old], BookProfileMap.GetAllAvailableBooks());

        BookProfile.publicDomainBooksOnly = true;
        SetLanguage("de");
        LocalizationManager.NotifyTextsChanged();
        Assert.Equal(old, BookProfileMap.GetBook(Genre.Crime, 0));
    }

    [Fact]
    public void A_catalogue_can_collect_its_books_by_label()
    {
        var (labelled, other) = (Book("A"), Book("B"));
        labelled.labels = ["winter"];
        var catalogue = new BookProfileMap { name = "X", loadingBehavior = new LoadByLabel { label = "winter" } };
        Load(labelled, other, catalogue, new BookProfileMap { name = "Y" });

        Assert.Equal([labelled], BookProfileMap.GetAllAvailableBooks());
    }

    [Fact]
    public void Only_a_catalogue_that_lists_its_books_by_name_takes_in_another()
    {
        var (listed, other) = (Book("A"), Book("B"));
        var catalogue = Catalogue("X", listed);
        Load(catalogue, new BookProfileMap { name = "Y", loadingBehavior = new LoadNoBooks() });
        foreach (var map in CMSManager.GetAtomsOfType<BookProfileMap>()) map.loadingBehavior.TryAdd(other);
        Assert.Equal([listed], BookProfileMap.GetAllAvailableBooks());

        BookProfileMap.LoadBookProfileMaps();
        Assert.Equal([listed, other], BookProfileMap.GetAllAvailableBooks());
    }

    [Theory]
    [InlineData(1850, "1850")]
    [InlineData(0, "1 before page one")]
    [InlineData(-300, "300 before page one")]
    [InlineData(9000, null)]
    public void The_year_of_a_book_is_never_0_and_never_in_the_future(int published, string? expected) =>
        Assert.Equal(
            expected ?? $"{DateTime.Now.Year}", new BookProfile { published = published }.GetPublishedLocalized());
}
