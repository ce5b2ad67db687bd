using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the game's own books, tastes and phrases together, over thousands of requests.</summary>
public sealed class ShippedAdviceTests : IDisposable
{
    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
    readonly List<BookProfile> shelved = [];
    readonly VisitorTemplate[] ordinaryVisitors = [.. CMSManager.GetAtomsOfType<VisitorTemplate>()];

    public ShippedAdviceTests() => Rng.Source = new(5);

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_request_can_always_be_met_but_seldom_by_luck()
    {
        var rounds = GetRequests(books: 48, count: 1000).Select(request =>
        {
            float[] fits = [.. shelved.Select(request.source.GetResultNormalized)];
            return (Selling: fits.Count(static fit => fit >= 0), Delighting: fits.Count(static fit => fit >= 0.5f));
        }).ToList();

        Assert.All(rounds, static round => Assert.True(round.Selling > 0));
        Assert.InRange(rounds.Average(static round => round.Selling), 9, 14);
        Assert.InRange(rounds.Average(static round => round.Delighting), 1, 2.5);
    }

    [Fact]
    public void Either_wish_sells_both_delight_and_a_refusal_loses_the_sale()
    {
        BookProfile[] books = [.. BookProfileMap.GetAllAvailableBooks()];
        foreach (var request in GetRequests(books: 48, count: 300))
        {
            var entries = request.source.GetTasteEntries();
            var wishes = entries.Where(static entry => entry.penaltyMultiplier < 0).ToList();
            var refusal = entries.Where(static entry => entry.IsNegative).MinBy(static entry => entry.weight);
            foreach (var book in books)
            {
                int met = wishes.Count(wish => book.HasAttribute(wish.attribute));
                bool isRefused = refusal is not null && book.HasAttribute(refusal.attribute);
                bool isDisliked = entries.Any(entry => entry.IsNegative && book.HasAttribute(entry.attribute));
                float fit = request.source.GetResultNormalized(book);

                if (met == wishes.Count && !isDisliked) Assert.True(fit >= 0.5f, request.source.ToLogString());
                if (met < wishes.Count && isRefused || met == 0) Assert.True(fit < 0, request.source.ToLogString());
                else if (!isDisliked) Assert.True(fit >= 0, request.source.ToLogString());
            }
        }
    }

    [Fact]
    public void A_book_that_sells_delights_or_the_player_learns_which_wish_it_missed()
    {
        foreach (var request in GetRequests(books: 48, count: 300))
        {
            var disliked = request.source.GetTasteEntries().Where(static entry => entry.IsNegative);
            foreach (var book in shelved.Where(book => !disliked.Any(entry => book.HasAttribute(entry.attribute))))
            {
                var answer = new RequestContext(request, null);
                answer.SetBookProfileDebugOnly(book);
                var result = answer.GetResult();
                if (!result.sucess) continue;

                bool isDelighted = result.emotion is RecommendationResultEmotion.Excited;
                Assert.Equal(isDelighted, result.MissedWish is null);
                Assert.False(result.MissedWish is { } wish && book.HasAttribute(wish));
            }
        }
    }

    [Fact]
    public void In_a_storm_most_visitors_would_also_like_a_roof()
    {
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Storm"));
        var shelter = CMSManager.Get<BookTasteProfile>("taste_Base_Storm").tasteEntries[0];

        int sheltered = GetRequests(books: 48, count: 200)
            .Count(request => request.source.GetTasteEntries().Contains(shelter));

        Assert.InRange(sheltered, 100, 180);
    }

    [Fact]
    public void No_taste_is_picked_while_the_shelves_are_empty()
    {
        TestShop.Stock();

        Assert.Null(ordinaryVisitors[0].GetInstance(Genre.Crime));
    }

    [Fact]
    public void A_story_character_has_tastes_of_their_own_and_a_sailor_those_of_the_genre()
    {
        List<BookTasteProfile> tops = [];

        RecommendationRequestUtility.TryGetTopTasteProfiles(CMSManager.Get<Character>("char_Ada"), Genre.Kids, tops);
        Assert.Equal(["taste_Top_AdaSea", "taste_Top_AdaParts"], tops.Select(static top => top.name));

        var sailor = CMSManager.Get<VisitorArchetype>("archetype_Sailor");
        RecommendationRequestUtility.TryGetTopTasteProfiles(sailor, Genre.Kids, tops);
        Assert.NotEmpty(tops);
        Assert.Equal(
            CMSManager.GetAtomsOfType<BookTasteProfile>()
                .Where(static taste => taste.targets is [BookTasteProfileTopGenre { genre: Genre.Kids }]),
            tops);
    }

    [Fact]
    public void Newly_shelved_books_avoid_the_titles_that_are_there()
    {
        TestShop.Stock((Genre.Fact, 10));
        Inventory.Instance.shelfManager.GetBooks(shelved);

        Assert.Equal(10, shelved.Distinct().Count());
    }

    [Fact]
    public void The_days_offers_are_spread_over_its_visitors()
    {
        var pacing = RecommendationRequestManager.Instance;
        Date.Today.Add(7);
        foreach (float earliest in (float[])[0, 0.25f, 0.5f, 0.75f])
        {
            Assert.False(pacing.MayRecommend(0, earliest - 0.01f));
            Assert.True(pacing.MayRecommend(0.1f, earliest - 0.09f));
            pacing.OnShowRecommendationOffer();
        }

        Assert.False(pacing.MayRecommend(0.1f, 1));
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void Every_request_reply_and_book_is_whole_and_fits_the_screen(string language)
    {
        var switching = LocalizationManager.Setup(language);
        game.Until(() => switching.IsCompleted);
        var screen = UIManager.GetScreen<RecommendationScreen>();
        var bubble = screen.GetInChildren<RequestBubble>()!;
        var note = screen.GetInChildren<BookProfileSelectionDisplay>()!;
        var verdict = screen.GetInChildren<RecommendedBookDisplay>()!;

        List<RecommendationRequest> requests = [];
        List<RecommendationResult> results = [];
        foreach (var request in GetRequests(books: 48, count: 3000, withCharacters: true))
        {
            var answer = new RequestContext(request, null);
            if (requests.Count % 20 != 0) answer.SetBookProfileDebugOnly(Cards.RandomEntry(shelved)!);
            requests.Add(request);
            results.Add(answer.GetResult());
        }

        var texts = requests.Select(static one => one.description).Concat(results.Select(static one => one.reply));
        Assert.All(texts, static text => Assert.Matches(@"^[\p{Lu}\d„“].*[.?!“”]$", text));
        Assert.All(texts, static text => Assert.DoesNotMatch(@"[$<^]|(Response|Grammar) Error|  |\.\.", text));

        foreach (var request in requests.OrderByDescending(static one => one.description.Length).Take(60))
        {
            bubble.ShowRequest(request);
            AssertFits(bubble);
        }

        foreach (var result in results.OrderByDescending(static one => one.reply.Length).Take(60))
        {
            bubble.ShowReply(result);
            verdict.UpdateDisplay(result);
            AssertFits(bubble);
            AssertFits(verdict);
        }

        AssertBooksFit();
        SettingID.UpscaleUI.TrySetValue(true);
        game.Play(0.1f);
        AssertBooksFit();
        foreach (var result in results.Where(static result => result.MissedWish is not null))
        {
            verdict.UpdateDisplay(result);
            verdict.LayOut();
            Assert.InRange(verdict.Height, 0, AdviceNote.MaxHeight);
        }

        // Here the line above the words decides how wide the bubble is.
        foreach (var request in requests.OrderBy(static one => one.description.Length).Take(20))
        {
            bubble.ShowRequest(request);
            AssertFits(bubble);
        }

        void AssertBooksFit()
        {
            foreach (var book in CMSManager.GetAtomsOfType<BookProfile>())
            {
                note.Apply(book, book.mainGenres[0]);
                AssertFits(note);
            }
        }
    }

    static void AssertFits(UIObject panel)
    {
        panel.Active = true;
        panel.LayOut();
        Assert.Empty(panel.GetAll<Label>(activeOnly: true)
            .Where(static label => label.IsOverflowing)
            .Select(static label => label.ShownText));
    }

    /// <summary>Words requests of random visitors, and stocks the shelves anew for every twenty of them.</summary>
    IEnumerable<RecommendationRequest> GetRequests(int books, int count, bool withCharacters = false)
    {
        VisitorTemplate[] visitors =
            [.. ordinaryVisitors, .. withCharacters ? CMSManager.AllAssets.OfType<SpecialVisitorTemplate>() : []];
        for (int i = 0; i < count; i++)
        {
            if (i % 20 == 0)
            {
                TestShop.Stock([.. Enumerable.Range(0, books).Select(static _ => (GenreUtility.GetRandom(), 1))]);
                Inventory.Instance.shelfManager.GetBooks(shelved);
            }

            var visitor = Cards.RandomEntry(visitors)!;
            var genre = Dice.RollD2() ? visitor.preference01 : visitor.preference02;
            yield return new(visitor.GetInstance(genre)!, visitor);
        }
    }
}
