using Xunit;
using static Game.RecommendationResultEmotion;

namespace Game.Tests;

/// <summary>Tests how well books fit tastes, and how an answer to a request is judged.</summary>
public sealed class TasteTests : BookFixture
{
    const string TwoWishes = "A:3:-0.4 B:2:-0.4 C:-1";

    [Theory]
    [InlineData(TwoWishes, "", -0.4f)]
    [InlineData(TwoWishes, "A", 0.44f)]
    [InlineData(TwoWishes, "B", 0.16f)]
    [InlineData(TwoWishes, "AB", 1)]
    [InlineData(TwoWishes, "AC", -0.56f)]
    [InlineData(TwoWishes, "C", -1)]
    [InlineData("A:-1:-0.5", "D", 0.5f)]
    [InlineData("A:0 D:-2", "AD", -1)]
    public void Wishes_and_refusals_are_each_scaled_to_1_and_the_fit_is_clamped(string taste, string book, float fit) =>
        Assert.Equal(fit, RecommendationRequestUtility.GetSuccessFactor(Book(book), Taste(taste), null), 1e-5f);

    [Fact]
    public void The_top_profile_overrides_the_base_attribute_by_attribute()
    {
        var taste = new BookTasteProfileInstance(Taste("A:3"), Taste("A:-5 B:1"));

        Assert.Equal(0.75f, taste.GetResultNormalized(Book("A")));
        Assert.Equal(0.25f, taste.GetResultNormalized(Book("B")));
    }

    [Fact]
    public void A_profile_tells_its_wishes_from_its_refusals_and_on_which_layers_it_is_offered()
    {
        var taste = Taste("A:3 B:0 C:-1");
        taste.targets = [new BookTasteProfileTopGenre()];

        Assert.Equal(["A", "B"], taste.GetPositiveEntries().Select(static attribute => attribute.name));
        Assert.Equal(["C"], taste.GetNegativeEntries().Select(static attribute => attribute.name));
        Assert.True(taste.HasLayer(TasteProfileLayer.Top));
        Assert.False(taste.HasLayer(TasteProfileLayer.Base));
    }

    [Fact]
    public void On_either_layer_a_taste_of_high_priority_leaves_the_others_no_chance()
    {
        var sailor = new VisitorArchetype { name = "archetype_Sailor" };
        BookTasteProfile[] tastes = [Taste("A:1"), Taste("B:1"), Taste("C:1"), Taste("D:1")];
        tastes[0].targets = tastes[1].targets = [new ArchetypeTop { archetypes = [sailor] }];
        tastes[2].targets = tastes[3].targets = [new BookTasteProfileBaseArchetype { availableForTypes = [sailor] }];
        tastes[1].priority = 100_000;
        tastes[3].priority = 1_000_000_000;             // a base is weighed together with its top
        Load([sailor, Catalogue("X", Book("ABCD")), .. tastes]);
        var shelves = Inventory.Instance.shelfManager;
        shelves.AddShelf(new() { name = "shelf_Low", capacity = 1 });
        shelves.AddGenreToShelves(Genre.Crime, 1);

        for (int i = 0; i < 20; i++)
        {
            RecommendationRequestUtility.GetIdealPair(sailor, Genre.Crime, out var top, out var baseProfile, out _);
            Assert.Equal((tastes[1], tastes[3]), (top, baseProfile));
        }
    }

    [Fact]
    public void The_favourite_book_is_the_first_of_those_that_score_highest()
    {
        Load(Catalogue("X", Book("B"), Book("AB", "book_Two"), Book("ABC"), Book("AB", "book_One")));

        Assert.Equal("book_One", Taste(TwoWishes).GetFavoriteBook()?.name);
    }

    [Fact]
    public void A_weighted_favourite_is_drawn_only_among_books_that_fit_well()
    {
        Load(Catalogue("X", Book("A"), Book("AB"), Book("C")));

        for (int i = 0; i < 20; i++)
        {
            Assert.True(RecommendationRequestUtility.TryGetFavoriteBookWeighted(Taste(TwoWishes), null, out var book));
            Assert.Equal("book_AB", book.name);
        }
    }

    [Theory]
    [InlineData(TwoWishes, "AB", typeof(SuccessAttribute), Excited, "A")]
    [InlineData(TwoWishes, "B", typeof(SuccessAttribute), Surprised, "B")]
    [InlineData("A:1 C:-1", "AC", typeof(SuccessAttribute), Surprised, "A")]
    [InlineData("A:1", "D", typeof(NothingGoodButSuccess), Surprised, null)]
    [InlineData(TwoWishes, "D", typeof(FailedWantedAttribute), Sad, "A")]
    [InlineData("A:1:-0.8", "D", typeof(FailedWantedAttribute), Angry, "A")]
    [InlineData("C:-1 A:1", "C", typeof(FailedUnwantedAttribute), Angry, "C")]
    [InlineData("A:1 C:-1", "C", typeof(FailedWantedAttribute), Angry, "A")]
    [InlineData(TwoWishes, null, typeof(FailedAborted), Sad, null)]
    public void An_answer_is_judged_by_its_fit_and_the_entry_that_decided_it(
        string taste, string? book, Type kind, RecommendationResultEmotion emotion, string? reason)
    {
        var context = new RequestContext(new(new(Taste(taste), null), null), null);
        if (book is not null) context.SetBookProfileDebugOnly(Book(book));

        var result = context.GetResult();

        Assert.IsType(kind, result);
        Assert.Equal(emotion, result.emotion);
        Assert.Equal(emotion is Excited or Surprised, result.sucess);
        Assert.Equal(reason, (result as RecommendationResultAttribute)?.entry.attribute.name);
    }

    [Fact]
    public void The_book_that_the_visitor_owns_fails_however_well_it_fits()
    {
        var owned = Book("A");
        Load(Catalogue("X", owned, Book("B")));
        var context = new RequestContext(new(new(Taste("A:1"), null), null), null);
        context.SetBookProfileDebugOnly(owned);

        Assert.Equal(-1, Assert.IsType<FailedSameBook>(context.GetResult()).normalizedSucess);
    }

    [Theory]
    [InlineData(0, 0, 0, 5)]
    [InlineData(1, 0, 20, 6)]
    [InlineData(0, 0, 20, 7)]
    [InlineData(4, 4, 35, 5)]
    [InlineData(10, 5, 35, 1)]
    [InlineData(3, 0, 4, 2)]
    [InlineData(2, 0, 2, 1)]
    [InlineData(6, 0, 6, 4)]
    public void Difficulty_rises_as_fewer_books_sell_or_delight(int selling, int delighting, int books, int level) =>
        Assert.Equal(level, RequestDifficulty.GetLevel(selling, delighting, books));
}
