using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Tests what a label shows for each kind of text, and how it follows the language and the input device.
/// </summary>
public class LabelTextTests : GameTest
{
    [Theory]
    [InlineData("Tuesday")]             // also a key
    [InlineData("Empty")]               // also the key of the empty text
    [InlineData("my_shop")]             // looks like a key
    [InlineData("Wrenfold")]
    [InlineData("see my_notes")]
    public void Plain_text_is_neither_translated_nor_marked(string text)
    {
        SetLanguage("de");
        Assert.Equal(text, new Label(Text.Plain(text)).ShownText);
    }

    [Theory]
    [InlineData("Tuesday", "Dienstag")]
    [InlineData("Empty", "")]
    [InlineData("Mondy", "<Mondy>")]
    [InlineData("Nobody_Wrote_This", "<Nobody_Wrote_This>")]
    public void A_key_is_translated_or_marked_as_missing(string key, string shown)
    {
        SetLanguage("de");
        Assert.Equal(shown, new Label(Text.Key(key)).ShownText);
    }

    [Fact]
    public void Labels_follow_the_language_with_their_tokens_dates_and_numbers()
    {
        Text[] texts =
        [
            Text.Key("Genre_Fact"),
            Text.Date(Date.Today),
            Text.Number(1200),
            Text.Computed(static () => Date.Today.ToWeekday()),
            Text.Key("Date_Format")
                .With("$Weekday", Text.Key("Tuesday"))
                .With("$DayNumber", 1200)                   // English
                .With("$DayOrdinal", 1200)                  // German
                .With("$Season", static () => Date.Today.ToSeason()),
        ];
        var labels = Array.ConvertAll(texts, static text => new Label(text));

        SetLanguage("de");
        Assert.Equal(["Sachbücher", "Montag, 1. Sommer", "1.200", "Montag", "Dienstag, 1.200 Sommer"], Read(labels));
        SetLanguage("en");
        Assert.Equal(["Fact", "Monday, 1 Summer", "1,200", "Monday", "Tuesday, 1,200 Summer"], Read(labels));
    }

    [Fact]
    public void A_tooltip_follows_the_language_while_it_is_shown()
    {
        var card = new TooltipCard();
        card.Show(new ColorSettingValue { description = "Tuesday" });
        SetLanguage("de");
        Assert.Equal(["Dienstag"], Read(card.GetAll<Label>()));
    }

    [Fact]
    public void What_a_player_typed_is_shown_unchanged_even_inside_another_text()
    {
        const string Typed = "<b>^$Season !UISubmit 100%25 Ärger</b>";
        SetSubmitGlyph("(A)");
        var typed = Text.Verbatim(Typed);
        var sentence = Text.Key("Date_Format").With("$Weekday", typed).With(Date.Today.ReplacementPairs);

        Assert.Equal([Typed, $"{Typed}, 1 Summer"], Read([new(typed), new(sentence)]));
    }

    [Fact]
    public void The_casing_of_a_token_decides_the_capitals_of_a_nested_text()
    {
        var request = Text.Key("Request_Pos").With("$Attribute", Text.Plain("soup"));
        var sentence = Text.Key("Menu_Version").With("$Version", request);

        Assert.Equal(
            ["something with soup would be nice", "Version Something with soup would be nice"],
            Read([new(request), new(sentence)]));
    }

    [Fact]
    public void The_preprocessor_of_a_label_adds_to_the_common_one()
    {
        var label = new Label(Text.Key("Monday")) { Preprocessor = static text => $"!UISubmit {text}" };

        SetSubmitGlyph("(A)");
        Assert.Equal("(A) Monday", label.ShownText);
        SetSubmitGlyph("(Enter)");
        SetLanguage("de");
        Assert.Equal("(Enter) Montag", label.ShownText);
    }

    [Fact]
    public void A_label_keeps_its_wording_until_it_picks_another()
    {
        var names = Text.Key("Shop_Names");
        var labels = Enumerable.Range(0, 40).Select(_ => new Label(names)).ToList();
        var nested = Enumerable.Range(0, 40).Select(_ => new Label(Text.Key("Menu_Version").With("$Version", names)));
        Label[] all = [.. labels, .. nested];
        string[] wordings = Read(all);
        Assert.True(wordings[..40].Distinct().Count() > 1);
        Assert.True(wordings[40..].Distinct().Count() > 1);

        Label.RefreshAll();                     // as when the player picks up a gamepad
        labels.ForEach(static label => label.Text = Text.Key("Shop_Names"));
        Assert.Equal(wordings, Read(all));

        labels.ForEach(static label => label.PickVariant());
        Assert.NotEqual(wordings, Read(all));
    }

    [Fact]
    public void Setting_a_text_again_shows_its_new_token_values()
    {
        var date = new Date(0, 0, 0);
        var text = Text.Date(date);
        var label = new Label(text);
        Assert.Equal("Monday, 1 Spring", label.ShownText);

        date.day = 1;
        label.Text = text;
        Assert.Equal("Tuesday, 2 Spring", label.ShownText);
    }

    [Fact]
    public void Setting_the_same_key_every_frame_allocates_nothing()
    {
        SetLanguage("de");
        var text = Text.Key("offer_MysteryBox_Title");
        var label = new Label(text);
        float width = label.PreferredWidth;

        long before = GC.GetAllocatedBytesForCurrentThread();
        label.Text = text;
        float widthAfterwards = label.PreferredWidth;
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.Equal(width, widthAfterwards);
    }

    [Fact]
    public void A_text_that_throws_is_logged_and_shown_by_its_key()
    {
        var broken = new Label(Text.Key("Genre_Crime"))
        {
            Preprocessor = static _ => throw new InvalidOperationException("on purpose"),
        };

        string log = CaptureLog(() => Assert.Equal("Genre_Crime", broken.ShownText));
        Assert.Contains("\"Genre_Crime\"] System.InvalidOperationException: on purpose", log);
    }

    static string[] Read(IEnumerable<Label> labels) => [.. labels.Select(static label => label.ShownText)];

    static void SetSubmitGlyph(string glyph)
    {
        LocalizationManager.ButtonGlyphPairs = [new StaticReplacementPair("!UISubmit", glyph)];
        Label.RefreshAll();
    }
}
