using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests which entries of a taste a request mentions, and in which order and sentence.</summary>
public sealed class RequestTextTests : BookFixture
{
    // The general phrases of the game, and any text as the shared phrase of E and F.
    readonly LocaTags table = new()
    {
        name = "tags",
        locaTagLuts = new()
        {
            ["Request_Pos"] = ["Request_Pos"],
            ["Request_Pos_Severe"] = ["Request_Pos", "Severe"],
            ["Request_Neg"] = ["Request_Neg"],
            ["Advice_Sold"] = ["Request_Pos", "E", "F"],
            ["Combiner_And_One"] = ["Combiner_And_One"],
            ["Combiner_And_Two"] = ["Combiner_And_Two"],
            ["Combiner_But_Two"] = ["Combiner_But_Two"],
            ["Combiner_And_Three"] = ["Combiner_And_Three"],
            ["Combiner_But_Three"] = ["Combiner_But_Three"],
            ["Request_Flavour_Ada"] = ["Request_Flavour"],
        },
    };

    // A capital is a wish, one with "!" is said with emphasis, a small letter is a refusal, and "+" is a shared phrase.
    [Theory]
    [InlineData("B:2 C:-1 A:3", "A B", "A B c")]
    [InlineData("A:1 C:-9 B:0.5", "A c", "A B c")]
    [InlineData("A:1 C:-2 D:-3", "A! d", "d c A!")]
    [InlineData("A:0.8", "A!", "A!")]
    [InlineData("E:5 F:5 C:-1", "+", "+ c")]
    [InlineData("E:5 F:4", "E F", "E F")]
    public void A_request_mentions_the_strongest_wish_and_one_or_two_more_entries(
        string entries, string two, string three)
    {
        Rng.Source = new(1);
        Load(table);
        var profile = Taste(entries);
        foreach (var entry in profile.tasteEntries) entry.attribute.attributeName = entry.attribute.name;

        var summaries = Enumerable.Range(0, 40).Select(_ => Summarize(new(new(profile, null), null)));

        Assert.Equal(new HashSet<string> { two, three }, [.. summaries]);
    }

    [Fact]
    public void A_hidden_entry_is_never_mentioned()
    {
        Load(table);
        var profile = Taste("A:9 B:1");
        profile.tasteEntries[0].displayInRequest = false;
        foreach (var entry in profile.tasteEntries) entry.attribute.attributeName = entry.attribute.name;

        Assert.Equal("B", Summarize(new(new(profile, null), null)));
    }

    [Fact]
    public void Wording_a_request_again_does_not_record_it_again()
    {
        var profile = Taste("A:1");
        profile.logOccurrence = true;

        new RecommendationRequest(new(profile, null), null).Regenerate();

        Assert.True(profile.TryGetOccurence(BookTasteProfile.OC_REQUEST_REQUESTED, out var record));
        Assert.Equal(1, record.occurenceCount);
    }

    [Fact]
    public void A_friend_goes_on_naming_favourites_and_still_owns_those_of_before()
    {
        var (spokenOf, other) = (Book("A"), Book("B"));
        Load(table, Catalogue("books", spokenOf, other));
        var friend = new Character { name = "char_Friend" };

        Assert.Equal([spokenOf], Ask("A:1").mentionedBooks);
        Assert.Equal([other, spokenOf], Ask("B:1").mentionedBooks);

        RecommendationRequest Ask(string entries) => new(new(Taste(entries), null) { archetype = friend }, null);
    }

    // An attribute's name is a missing key here, which shows as <A>.
    static string Summarize(RecommendationRequest request) => string.Join(' ',
        System.Text.RegularExpressions.Regex
            .Matches(request.description, "(?i)(Sold)|(above all )?(something|nothing) with <color=red><(.)>")
            .Select(static match => match.Groups switch
            {
                [_, { Success: true }, ..] => "+",
                [_, _, _, var verb, var letter] when verb.Value.EndsWith("othing", StringComparison.Ordinal) =>
                    letter.Value.ToLowerInvariant(),
                var groups => groups[4].Value + (groups[2].Success ? "!" : ""),
            }));
}
