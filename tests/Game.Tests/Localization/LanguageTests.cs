using Engine;
using Xunit;

namespace Game.Tests;

public class LanguageTests : GameTest
{
    [Fact]
    public void A_switch_changes_texts_numbers_and_dates_at_once()
    {
        string seen = "";
        LocalizationManager.onLanguageChanged += () => seen = $"{"Genre_Fact".Localize()}, {new Date(11, 2, 0)}, {12.5f.ToString("N1", LocalizationManager.cultureInfo)}";
        Speak("de");
        Assert.Equal("Sachbücher, Freitag, 12. Herbst, 12,5", seen);
        Speak("en");
        Assert.Equal("Fact, Friday, 12 Autumn, 12.5", seen);
    }

    [Fact]
    public void Labels_follow_the_language_by_themselves()
    {
        var genre = new Label("Genre_Fact");
        var today = new Label { Preprocessor = static _ => Date.Today.ToString() };
        Speak("de");
        Assert.Equal(("Sachbücher", "Montag, 1. Sommer"), (genre.ShownText, today.ShownText));
        Speak("en");
        Assert.Equal(("Fact", "Monday, 1 Summer"), (genre.ShownText, today.ShownText));
    }

    [Fact]
    public void A_failing_switch_leaves_the_language_whole()
    {
        LocalizationManager.onLanguageChanged += () => Assert.Fail("nothing has changed");
        Assert.Contains("The language will not change", Logged(() => Speak("xx")));
        Speak("EN");
        Assert.Equal(("en", "Crime"), (LocalizationManager.currentLanguage, "Genre_Crime".Localize()));
    }

    [Fact]
    public void A_listener_that_fails_does_not_keep_others_in_the_old_language()
    {
        string seen = "";
        LocalizationManager.onLanguageChanged += () => throw new InvalidOperationException("on purpose");
        LocalizationManager.onLanguageChanged += () => seen = "Winter".Localize() + LocalizationManager.currentLanguage;
        Assert.Contains("on purpose", Logged(() => Speak("de")));
        Assert.Equal("Winterde", seen);
    }

    [Fact]
    public void A_text_that_fails_is_named_and_stops_no_other()
    {
        var broken = new Label("Genre_Crime") { Preprocessor = static _ => throw new InvalidOperationException("on purpose") };
        Assert.Contains("\"Genre_Crime\"] System.InvalidOperationException: on purpose", Logged(() => Assert.Equal("Genre_Crime", broken.ShownText)));
    }

    [Fact]
    public async Task Only_the_last_choice_made_during_a_switch_comes_after_it()
    {
        var switching = LocalizationManager.Setup("de");
        await LocalizationManager.Setup("xx");
        await LocalizationManager.Setup("en");
        await switching;
        Assert.Equal("en", LocalizationManager.currentLanguage);
        Assert.False(LocalizationManager.IsSwitchingLanguage);
    }

    [Fact]
    public void All_languages_have_the_same_texts()
    {
        var keys = new Dictionary<string, HashSet<string>>();
        foreach (var language in LocalizationManager.Languages.availableLanguages)
        {
            Assert.Equal("", Logged(() => LocalizationManager.Setup(language.LanguageID).Wait()));      // no line that cannot be read, no key twice
            keys[language.LanguageID] = [.. LocalizationManager.Keys.Where(static key => !key.StartsWith("line:", StringComparison.Ordinal))];
        }
        var all = keys.Values.SelectMany(static some => some).ToHashSet();
        Assert.Empty(keys.SelectMany(language => all.Except(language.Value).Select(key => $"{language.Key} lacks {key}")));
    }

    [Theory]
    [InlineData("en", 1, "1<sup>st</sup>")]
    [InlineData("en", 12, "12<sup>th</sup>")]
    [InlineData("en", 22, "22<sup>nd</sup>")]
    [InlineData("en", 111, "111<sup>th</sup>")]
    [InlineData("de", 3, "3.")]
    public void Every_language_counts_in_its_own_way(string language, int number, string ordinal)
    {
        Speak(language);
        Assert.Equal(ordinal, number.ToOrdinal(richText: true));
    }

    [Theory]
    [InlineData("de", "Heringsnachtvorfreude", "Herings-nacht-vor-freude")]
    [InlineData("de", "Empfehlungsschreiben", "Emp-feh-lungs-schrei-ben")]
    [InlineData("de", "<b>Leuchtturmwärter</b>", "<b>Leucht-turm-wär-ter</b>")]
    [InlineData("de", "Einige Kleinigkeiten vereinigen", "Einige Klei-nig-kei-ten verei-nigen")]
    [InlineData("en", "The bookseller's recommendation", "The book-sel-ler's recom-men-da-tion")]
    [InlineData("en", "Spring newspapers, timetables", "Spring news-pa-pers, time-ta-bles")]
    public void Long_words_break_where_readers_expect_it(string language, string text, string hyphenated)
    {
        Speak(language);
        Assert.Equal(hyphenated, text.Hyphenate().Replace(RichText.SoftHyphen, '-'));
    }

    [Theory]
    [InlineData(1, "1er")]
    [InlineData(21, "21e")]
    public void An_ending_may_belong_to_one_number_alone(int number, string ordinal)
    {
        var french = new LocalizedEnumeration { endings = new() { [""] = "e", ["=1"] = "er" } };
        Assert.Equal(ordinal, french.ToOrdinal(number, richText: false));
    }

    [Theory]
    [InlineData(3, "three", "third")]
    [InlineData(99, "99", "99th")]
    public void Numbers_become_words_as_far_as_there_are_any(int number, string cardinal, string ordinal) =>
        Assert.Equal((cardinal, ordinal), (number.ToCardinal(), number.ToOrdinalFullText()));
}
