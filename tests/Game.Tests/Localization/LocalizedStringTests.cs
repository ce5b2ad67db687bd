using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests tokens, number formats, hyphenation patterns and stepping through the variants of a text.</summary>
public class LocalizedStringTests : GameTest
{
    [Theory]
    [InlineData("$Title / $title / $TITLE", "Red Book / red book / red book")]
    [InlineData("no token", "no token")]
    [InlineData("", "")]
    public void The_casing_of_a_token_decides_the_capitals_of_its_value(string text, string filled) =>
        Assert.Equal(filled, new StaticReplacementPair("$Title", "^red ^book").ApplyTo(text));

    [Fact]
    public void A_missing_key_is_marked_and_date_tokens_are_filled_in()
    {
        var date = new Date(0, 3, 0);
        Assert.Equal("<color=red><Nobody_Wrote_This></color>", "Nobody_Wrote_This".Localize());
        Assert.Equal("the dog", "Missing_Dog_Name".Localize());
        Assert.Equal("Winter 1<sup>st</sup>", date.ToStringWithoutYear());
        Assert.Equal("1/1/1<sup>st</sup>", date.ToString("$DayNumber/$YearNumeric/$Day"));
        date.day = 1;
        Assert.Equal("2<sup>nd</sup> of winter", date.ToString("$Day of winter"));
    }

    [Theory]
    [InlineData(-5, true, "-5")]
    [InlineData(0, true, "+0")]
    [InlineData(7, false, "7")]
    public void Numbers_show_a_plus_sign_only_when_asked(int number, bool showPlus, string text) =>
        Assert.Equal(text, number.ToIntString(showPlus));

    [Fact]
    public void Durations_colours_capitals_and_money_are_formatted()
    {
        Assert.Equal("1:02:05", 3725.ToHourSecondsString());
        Assert.Equal("1:2:02:05", 93725.ToHourSecondsString());
        Assert.Equal("#FF8000", new Colour(1, 0.5f, 0, 0.2f).ToHexString());
        Assert.Equal("A Bird\tIn\nthe Hand", "a bird\tin\nthe hand".CapitalizeLocalized());
        Assert.Equal(
            "2Money_Symbol 4Money_Symbol".Replace("Money_Symbol", "Money_Symbol".Localize()),
            $"{2.5f.ToMoneyString()} {3.5f.ToMoneyString()}");
    }

    [Theory]
    [InlineData("bookshop", "bookshop", 0)]
    [InlineData("", "books", 5)]
    [InlineData("the red book", "a red look!", 5)]
    [InlineData("ab", "ba", 2)]
    [InlineData("Book", "book", 1)]
    public void The_distance_of_two_texts_counts_the_changed_letters(string text, string other, int distance)
    {
        Assert.Equal(distance, text.GetLevenshteinDistanceTo(other));
        Assert.Equal(distance, other.GetLevenshteinDistanceTo(text));
    }

    [Fact]
    public void The_clipboard_keeps_its_text_when_there_is_nothing_to_copy()
    {
        "a copied line".CopyToClipboard();
        ((string?)null).CopyToClipboard();
        Assert.Equal("a copied line", StringExtensions.FromClipboard());
    }

    [Theory]
    [InlineData("hyphenation", "hy-phen-ation")]
    [InlineData("Hyphenation!", "Hy-phen-ation!")]
    [InlineData("<b>hyphenation</b>", "<b>hy-phen-ation</b>")]
    [InlineData("hyphen<ation", "hy-phen<ation")]
    public void Patterns_find_the_gaps_between_syllables(string text, string hyphenated)
    {
        string[] patterns = ["hy3p", "he2n", "hena4", "hen5at", "1na", "n2at", "1tio", "2io", "o2n"];
        Assert.Equal(hyphenated, new Hyphenation(patterns, minToStart: 1, minToEnd: 1).Hyphenate(text, '-'));
    }

    [Theory]
    [InlineData(1, "a-b-c-de")]
    [InlineData(2, "ab-cde")]
    public void No_hyphen_comes_too_close_to_a_word_boundary(int letters, string hyphenated) =>
        Assert.Equal(hyphenated, new Hyphenation(["a1", "b1", "c1", "d1"], letters, letters).Hyphenate("abcde", '-'));

    [Theory]
    [InlineData("table", "ta-ble")]
    [InlineData("stables", "sta-bles")]
    public void A_hyphenation_exception_overrides_the_patterns(string text, string hyphenated) =>
        Assert.Equal(hyphenated, new Hyphenation(["1b", "1l", "ta-ble"], 1, 1).Hyphenate(text, '-'));

    [Fact]
    public void A_hyphenation_pattern_can_contain_an_apostrophe() =>
        Assert.Equal("d'A-bend", new Hyphenation(["'a1"], 1, 1).Hyphenate("d'Abend", '-'));

    [Fact]
    public void An_advanceable_text_steps_through_its_variants_and_restarts_when_enabled()
    {
        var seen = new List<string>();
        var label = World.Add(new Label());
        var steps = WrittenComponents.Attach<LocalizedAdvanceableText>(label, """ "text": "Barks_Purchase" """);
        (steps.showedLast, steps.onCompleted) = (() => seen.Add("last"), () => seen.Add("done"));
        for (int i = 0; i < 4; i++)
        {
            seen.Add(label.ShownText);
            steps.Advance();
        }

        string[] texts = Text.Key("Barks_Purchase").GetBaseStrings();
        Assert.Equal([texts[0], texts[1], "last", texts[2], "done", texts[2]], seen);

        label.Active = false;
        label.Active = true;
        Assert.Equal(texts[0], label.ShownText);
    }
}
