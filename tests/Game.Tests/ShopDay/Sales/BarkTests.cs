using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class BarkTests : GameTest
{
    [Fact]
    public void Every_wording_of_every_available_line_is_equally_likely()
    {
        var pool = BarkPool.FromKeys("Barks_Purchase", "Weather_Fog", "Weather_Rain");      // three wordings, and one
        pool.barks[2].conditional = (Condition)false;

        var counts = Enumerable.Range(0, 4000).CountBy(_ => pool.GetRandomAvailableBark()).ToDictionary();

        Assert.Equal(4, counts.Count);
        Assert.All(counts.Values, static count => Assert.InRange(count, 900, 1100));
        Assert.DoesNotContain("Rain", counts.Keys);
    }

    [Fact]
    public void A_pool_without_an_available_line_and_an_unknown_occasion_give_no_text()
    {
        var config = new BarkConfig();
        config.failureBarks.barks[0].conditional = (Condition)false;

        Assert.Equal("", config.GetBark(Genre.Kids, BarkType.Failure));
        Assert.Equal("", config.failureBarks.GetBarkFromNormalizedIndex(0.5f));
        Assert.Equal("", config.GetBark(Genre.Kids, (BarkType)9));
    }

    [Fact]
    public void Pools_for_authors_and_titles_are_added_only_for_genres_that_lack_one()
    {
        var own = BarkPool.FromKeys("Authors_Kids", "Authors_Kids_Old");
        var config = new BarkConfig { authorBarks = { [Genre.Kids] = own } };

        config.InitAuthorBarks();
        config.InitTitleBarks();

        Assert.Equal((7, 7), (config.authorBarks.Count, config.titleBarks.Count));
        Assert.Same(own, config.authorBarks[Genre.Kids]);
        Assert.True(config.titleBarks[Genre.Crime].barks[0].ContainsAllTags("Titles_", "Crime"));
        Assert.False(own.barks[0].ContainsAllTags("Authors_", "Old"));
    }

    [Theory]
    [InlineData("Barks Purchase Harbour", "Barks_Purchase_Harbour")]
    [InlineData("Barks Purchase Ship Monday", "Barks_Purchase")]
    [InlineData("Barks Monday", null)]
    [InlineData("", null)]
    public void A_request_finds_the_longest_key_that_has_a_text(string parts, string? expected)
    {
        var request = new BarkPoolRequest();
        foreach (string part in parts.Split(' ')) request.Enqueue(part);

        Assert.Equal(expected is not null, request.TryGetAndDispose(out string? key));
        Assert.Equal(expected, key);
        Assert.True(request.Enqueue("Monday").TryGetAndDispose(out key) && key == "Monday");
    }

    [Theory]
    [InlineData("Menu_Slot_Opened_Late_Again", "Last opened: noon")]
    [InlineData("Nobody_Wrote_This", "Nobody_Wrote_This")]
    public void Tags_are_localized_by_the_longest_key_or_stay_as_they_are(string tags, string expected) =>
        Assert.Equal(expected, BarkPoolRequestUtil.LocalizeFromTags(tags, new StaticReplacementPair("$Time", "noon")));

    [Theory]
    [InlineData(BarkTopic.None, "Barks_Failure", "Barks_Failure")]
    [InlineData(BarkTopic.Season, "Barks_Failure", "Barks_Failure_Winter")]
    [InlineData(BarkTopic.Weather, "Barks_Failure", "Barks_Failure_Sunny")]
    [InlineData(BarkTopic.Season, "Barks_No_Books", "Barks_No_Books")]
    [InlineData(BarkTopic.Season, "Nobody_Wrote_This", "Nobody_Wrote_This")]
    public void A_line_with_a_topic_has_the_wordings_for_today_if_there_are_any(BarkTopic topic, string key, string used)
    {
        Date.Today.SetDate(0, (int)Date.SeasonEnum.Winter, 0);
        var bark = new Bark { localizedString = key, topic = topic };
        Assert.Equal(Text.Key(used).GetColonSeparatedStrings(), bark.GetAll());
    }

    [Fact]
    public void Small_talk_comes_from_a_pool_of_its_own()
    {
        var config = new BarkConfig();
        Assert.Contains(config.GetNoDialogBarks(), config.noDialogBarks.GetAllPossibleTexts());
        Assert.Contains(CaptureLog(config.womBarks.TestBark), config.womBarks.GetAllPossibleTexts());
    }

    [Theory]
    [InlineData("en", "Travel, Sun")]
    [InlineData("de", "Reisebücher, Sonne")]
    public void Genre_and_weather_are_filled_in_whatever_their_case(string language, string expected)
    {
        SetLanguage(language);
        string text = "$Genre, $WEATHER";

        BarkPool.ApplyPairs(BarkConfig.GetReplacementPairs(Genre.Travel), ref text);

        Assert.Equal(expected, text, ignoreCase: true);
    }

    [Theory]
    [InlineData(0.25f, "Fog")]
    [InlineData(0.5f, "Rain")]
    [InlineData(0.75f, "Snow")]
    public void A_position_between_two_lines_rounds_to_the_even_one(float position, string expected)
    {
        var pool = BarkPool.FromKeys("Weather_Fog", "Weather_Rain", "Weather_Snow");

        Assert.Equal(expected, pool.GetBarkFromNormalizedIndex(position));
    }
}
