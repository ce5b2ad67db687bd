using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests switching languages, and each language's ordinals and hyphenation.</summary>
public class LanguageTests : GameTest
{
    [Fact]
    public void A_switch_changes_texts_numbers_and_dates_at_once()
    {
        string seen = "";
        LocalizationManager.onLanguageChanged += () =>
        {
            string number = 12.5f.ToString("N1", LocalizationManager.cultureInfo);
            seen = $"{"Genre_Fact".Localize()}, {new Date(11, 2, 0)}, {number}";
        };

        SetLanguage("de");
        Assert.Equal("Sachbücher, Freitag, 12. Herbst, 12,5", seen);
        SetLanguage("en");
        Assert.Equal("Fact, Friday, 12 Autumn, 12.5", seen);
    }

    [Fact]
    public async Task Reloading_the_texts_refreshes_them()
    {
        string heard = "";
        LocalizationManager.onLanguageChanged += () => heard += "texts ";

        SetLanguage("de");
        await LocalizationManager.Refresh();

        Assert.Equal("texts texts ", heard);
    }

    [Fact]
    public void A_picture_can_differ_from_language_to_language()
    {
        var image = World.Add(new Image());
        var sprite = WrittenComponents.Attach<LocalizedImageComponent>(image, """ "key": "Mascot" """);
        var sign = new SpriteRenderer();
        WrittenComponents.Attach<LocalizedSpriteComponent>(
            World.Add(new SceneObject { Components = [sign] }), """ "key": "Mascot", "height": 16 """);
        SetTemporaryLanguage("Mascot\twren\nPrize\ticons/star");
        Assert.Same((Picture)"wren", image.Picture);
        Assert.Equal(16, sign.Texture!.Height);
        sprite.SetKey("Prize");
        Assert.Same((Picture)"icons/star", image.Picture);
        SetLanguage("en");
        Assert.Null(image.Picture);
        Assert.Null(sign.Texture);
    }

    [Fact]
    public void Each_language_gives_the_fonts_their_fallbacks_and_can_inherit_those_of_another()
    {
        var latin = new LocalizedFontAsset
        {
            prewarms = ["OpenSans"],
            configurations =
            [
                new() { targetAsset = "OpenSans", targetFallbackChain = ["Latin"] },
                new() { targetAsset = "OpenSans_Condensed", targetFallbackChain = ["Narrow"] },
            ],
        };
        var japanese = new LocalizedFontAsset
        {
            inheritsFrom = latin,
            configurations = [new() { targetAsset = "OpenSans", targetFallbackChain = ["Gothic", "Latin"] }],
        };
        SetTemporaryLanguage("Monday\tMonday", fonts: japanese);

        Assert.Equal(["Gothic", "Latin"], BodyFont.Instance.Fallbacks);
        Assert.Equal(["Narrow"], TypefaceFont.Find("OpenSans_Condensed")!.Fallbacks);
        Assert.True(japanese.Prewarms("OpenSans"));
        Assert.False(japanese.Prewarms("Latin"));

        SetLanguage("en");
        Assert.DoesNotContain("Gothic", BodyFont.Instance.Fallbacks);
    }

    [Fact]
    public void A_language_passes_over_a_font_that_is_not_installed_and_loads_those_that_it_prepares()
    {
        const string Installed = "DejaVu Sans Mono";
        var fonts = new LocalizedFontAsset
        {
            prewarms = [Installed, "Not Installed"],
            configurations = [new() { targetAsset = "Not Installed", targetFallbackChain = ["OpenSans"] }],
        };
        SetTemporaryLanguage("Monday\tLundi", fonts: fonts);
        Assert.Equal("Lundi", "Monday".Localize());

        bool isLoaded = TypefaceFont.Loaded.Any(static font => font.Name == Installed);
        Assert.SkipWhen(TypefaceFont.Find(Installed) is null, "the font is not installed");
        Assert.True(isLoaded);
    }

    [Fact]
    public void A_label_can_have_a_font_of_its_own_in_each_language()
    {
        var label = World.Add(new Label());
        WrittenComponents.Attach<LocalizedFontComponent>(label, """ "key": "Font" """);
        SetTemporaryLanguage("Font\tOpenSans_Condensed");
        Assert.Equal("OpenSans_Condensed", ((TypefaceFont)label.Font).Name);
        SetLanguage("en");
        Assert.Same(BodyFont.Instance, label.Font);
    }

    [Fact]
    public void A_language_can_have_genre_icons_of_its_own()
    {
        var icon = World.Add(new GenreIcon(Genre.Crime, 48));
        Assert.Same((Picture)"icons/genre-crime", icon.Picture);
        SetTemporaryLanguage("Icon_Genre_Crime\ticons/star");
        Assert.Same((Picture)"icons/star", icon.Picture);
        Assert.Same((Picture)"icons/genre-kids", Genre.Kids.ToSprite());
    }

    [Fact]
    public void A_failed_switch_keeps_the_old_language()
    {
        LocalizationManager.onLanguageChanged += () => Assert.Fail("nothing has changed");
        Assert.Contains("The language will not change", CaptureLog(() => SetLanguage("xx")));
        SetLanguage("EN");
        Assert.Equal(("en", "Crime"), (LocalizationManager.currentLanguage, "Genre_Crime".Localize()));
    }

    [Theory]
    [InlineData("", "", "texts/another: there are no texts")]
    [InlineData("Monday\tLundi", "V = a e\n1CV",
        "texts/another/hyphenation.txt(2): '1CV' uses the undefined group C")]
    public void A_language_with_broken_files_is_refused_and_the_log_says_where(
        string texts, string patterns, string message)
    {
        Assert.Contains(message, CaptureLog(() => SetTemporaryLanguage(texts, patterns)));
        Assert.Equal(("en", "Monday"), (LocalizationManager.currentLanguage, "Monday".Localize()));
    }

    [Fact]
    public void A_listener_that_fails_does_not_keep_others_in_the_old_language()
    {
        string seen = "";
        LocalizationManager.onLanguageChanged += () => throw new InvalidOperationException("on purpose");
        LocalizationManager.onLanguageChanged += () =>
            seen = "Winter".Localize() + LocalizationManager.currentLanguage;
        Assert.Contains("on purpose", CaptureLog(() => SetLanguage("de")));
        Assert.Equal("Winterde", seen);
    }

    [Fact]
    public async Task Only_the_last_request_made_during_a_switch_is_carried_out_after_it()
    {
        var switching = LocalizationManager.Setup("de");
        await LocalizationManager.Setup("xx");
        await LocalizationManager.Setup("en");
        await switching;
        Assert.Equal("en", LocalizationManager.currentLanguage);
        Assert.False(LocalizationManager.IsSwitchingLanguage);
    }

    [Theory]
    [InlineData("en", 1, "1<sup>st</sup>")]
    [InlineData("en", 12, "12<sup>th</sup>")]
    [InlineData("en", 22, "22<sup>nd</sup>")]
    [InlineData("en", 111, "111<sup>th</sup>")]
    [InlineData("de", 3, "3.")]
    public void Ordinals_get_the_suffix_of_the_language(string language, int number, string ordinal)
    {
        SetLanguage(language);
        Assert.Equal(ordinal, number.ToOrdinal(richText: true));
    }

    [Theory]
    [InlineData("de", "Heringsnachtvorfreude", "Herings-nacht-vor-freude")]
    [InlineData("de", "Empfehlungsschreiben", "Emp-feh-lungs-schrei-ben")]
    [InlineData("de", "<b>Leuchtturmwärter</b>", "<b>Leucht-turm-wär-ter</b>")]
    [InlineData("de", "Einige Kleinigkeiten vereinigen", "Einige Klei-nig-kei-ten verei-nigen")]
    [InlineData("de", "Schwestern niedrig Nilpferd Abendstern", "Schwes-tern nied-rig Nil-pferd Abend-stern")]
    [InlineData("de", "Tageseinnahmen Spracheinstellung Lieblingsort",
        "Tages-ein-nah-men Sprach-ein-stel-lung Lieb-lings-ort")]
    [InlineData("de", "Kinderbücher und Kartenlesen", "Kinder-bücher und Karten-lesen")]
    [InlineData("en", "coarsely larger", "coarsely larger")]
    [InlineData("en", "The bookseller's recommendation", "The book-sel-ler's recom-men-da-tion")]
    [InlineData("en", "Spring newspapers, timetables", "Spring news-pa-pers, time-ta-bles")]
    public void Long_words_break_where_readers_expect_it(string language, string text, string hyphenated)
    {
        SetLanguage(language);
        Assert.Equal(hyphenated, text.Hyphenate().Replace(RichText.SoftHyphen, '-'));
    }

    [Fact]
    public void A_narrow_label_shows_a_hyphen_where_it_breaks_and_nowhere_else()
    {
        SetLanguage("de");
        var label = new Label(Text.Plain("Überraschungskiste")) { Width = 200 };
        var characters = RichText.Parse(Label.CommonPreprocessor!(label.Text.Resolve(0), label));
        var layout = new TextLayout(characters, new(label.Font, label.FontSize), label.Width);
        var lines = layout.Lines.Select(line =>
            string.Concat(layout.Glyphs.Take(line.Start..line.End).Select(static glyph => glyph.Character.Char)));

        Assert.Equal(["Überra-", "schungskiste"], lines);
        Assert.Equal((layout.Height, "Überraschungskiste"), (label.PreferredHeight, label.ShownText));
    }

    [Theory]
    [InlineData(1, "1er")]
    [InlineData(21, "21e")]
    public void An_ordinal_suffix_can_apply_to_one_exact_number(int number, string ordinal)
    {
        var french = new LocalizedEnumeration { suffixes = new() { [""] = "e", ["=1"] = "er" } };
        Assert.Equal(ordinal, french.ToOrdinal(number, richText: false));
    }

    [Fact]
    public void An_ordinal_sign_is_a_raised_letter_in_rich_text()
    {
        var spanish = new LocalizedEnumeration { suffixes = new() { [""] = "º" }, isSuperscript = true };
        Assert.Equal(("5º", "5<sup>o</sup>"), (spanish.ToOrdinal(5, false), spanish.ToOrdinal(5, richText: true)));
    }

    [Theory]
    [InlineData(3, "three", "third")]
    [InlineData(99, "99", "99th")]
    public void Numbers_are_spelled_out_and_fall_back_to_digits(int number, string cardinal, string ordinal) =>
        Assert.Equal((cardinal, ordinal), (number.ToCardinal(), number.ToOrdinalFullText()));

    /// <summary>Switches to a made-up language, whose catalogue entry is removed after loading.</summary>
    void SetTemporaryLanguage(string texts, string patterns = "", LocalizedFontAsset? fonts = null)
    {
        string content = ContentFiles.EditedFolder;
        ContentFiles.EditedFolder = PlayerFolder;
        var folder = Directory.CreateDirectory(Path.Combine(PlayerFolder, "texts", "another"));
        File.WriteAllText(Path.Combine(folder.FullName, "common.tsv"), texts);
        File.WriteAllText(Path.Combine(folder.FullName, "hyphenation.txt"), patterns);

        var catalogue = LocalizationManager.Languages;
        var before = catalogue.availableLanguages;
        var another = new LocalizationInfo { LanguageID = "another", cultureInfoID = "fr", enabled = true };
        if (fonts is not null) another.fonts = [fonts];
        catalogue.availableLanguages = [.. before, another];
        SetLanguage("another");

        catalogue.availableLanguages = before;
        ContentFiles.EditedFolder = content;
    }
}
