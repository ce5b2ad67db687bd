using Xunit;

namespace Engine.Tests;

/// <summary>Tests rich text parsing, word wrap and the measuring of labels.</summary>
public class TextTests : EngineTest
{
    [Theory]
    [InlineData("Bücher\u00ADschiff", 500, "Bücherschiff")]
    [InlineData("Bücher\u00ADschiff", 100, "Bücher-|schiff")]
    [InlineData("a Bücher\u00ADschiff", 120, "a Bücher-|schiff")]
    [InlineData("ganz viele Bücher\u00ADschiffe", 180, "ganz viele|Bücherschiffe")]   // the first line is full enough
    [InlineData("Er hat zu\u00ADge\u00ADschlos\u00ADsen.", 180, "Er hat|zugeschlossen.")]         // saves no line
    [InlineData("Er hat zu\u00ADge\u00ADschlos\u00ADsen.", 172, "Er hat|zugeschlossen.")]         // just wide enough
    [InlineData("Er hat zu\u00ADge\u00ADschlos\u00ADsen. Im Sitzen.", 180, "Er hat zuge-|schlossen. Im|Sitzen.")]
    [InlineData("dog-eared otter", 80, "dog-|eared|otter")]
    [InlineData("a <b>bold</b> <KEY>", 500, "a bold <KEY>")]
    [InlineData("one<br>two<br><br>four", 500, "one|two||four")]
    [InlineData("<br>one", 500, "|one")]
    [InlineData("incomprehensibilities", 100, "incompr|ehensibi|lities")]
    [InlineData("press <sprite=\"None\" index=1>", 900, "press <sprite=\"None\" index=1>")]
    public void Text_breaks_where_it_may_and_hides_only_known_tags(string text, float width, string shown)
    {
        var layout = new TextLayout(RichText.Parse(text), new(BodyFont.Instance, Size: 24), width);
        Assert.Equal(shown, ReadLines(layout));
    }

    [Theory]
    [InlineData("The answer lasts an hour.", 250, "The answer|lasts an hour.")]
    [InlineData("The answer lasts an hour.", 500, "The answer lasts an hour.")]
    [InlineData("One<br>The answer lasts an hour.", 250, "One|The answer|lasts an hour.")]
    [InlineData("ganz viele Bücher\u00ADschiffe", 180, "ganz viele|Bücherschiffe")]
    [InlineData("", 100, "")]
    public void A_text_that_wraps_evenly_leaves_no_single_word_for_its_last_line(string text, float width, string shown)
    {
        var layout = TextLayout.WrapEvenly(RichText.Parse(text), new(BodyFont.Instance, Size: 24), width);
        Assert.Equal(shown, ReadLines(layout));
    }

    [Fact]
    public void A_picture_of_another_size_stays_level_with_the_letters_and_leaves_them_as_they_are()
    {
        var square = new RenderedPicture("square", new(8), static _ => throw new InvalidOperationException());
        InlinePicture.Register("Buttons", [new(square)]);
        var plain = LayOut("<size=80%>a<sprite=\"Buttons\" index=0>b</size>c");
        var large = LayOut("<size=80%>a<size=160%><sprite=\"Buttons\" index=0><size=100%>b</size>c");

        Assert.Equal(plain.Height, large.Height);
        Assert.Equal(plain.Glyphs.Select(static glyph => glyph.Size * (glyph.Index == 1 ? 2 : 1)),
            large.Glyphs.Select(static glyph => glyph.Size));
        Assert.True(large.Glyphs[1].Rise < plain.Glyphs[1].Rise);

        // Only pictures that would touch each other move their lines apart.
        string button = "<size=160%><sprite=\"Buttons\" index=0><size=100%>";
        Assert.Equal(LayOut("a\nb\nc").Height, LayOut($"a{button}\nb\nc{button}").Height);
        var column = LayOut($"a{button}\nb{button}");
        float height = column.Glyphs[1].Advance;            // it is square
        Assert.Equal(height, column.Lines[1].Baseline - column.Lines[0].Baseline, tolerance: 0.01f);

        static TextLayout LayOut(string text) => new(RichText.Parse(text), new(BodyFont.Instance, Size: 24));
    }

    [Fact]
    public void A_label_knows_its_size_before_anything_is_drawn()
    {
        var label = new Label(Text.Plain("Three <b>short</b> wo\u00ADrds")) { Active = false };
        Assert.Equal(17, label.CharacterCount);
        label.LayOut();
        float oneLine = label.Height;
        label.Width = label.PreferredWidth * 0.7f;
        Assert.InRange(label.PreferredHeight, oneLine * 1.9f, oneLine * 2.1f);
        label.Height = oneLine;
        Assert.True(label.IsOverflowing);
        label.MinFontSize = 6;
        Assert.False(label.IsOverflowing);
    }

    [Theory]
    [InlineData('\'')]
    [InlineData('’')]
    public void A_label_shrinks_its_text_rather_than_break_a_word_at_an_apostrophe(char apostrophe)
    {
        var label = new Label(Text.Plain($"Scarecrow{apostrophe}")) { Height = 100, MinFontSize = 6 };
        label.Width = label.PreferredWidth;
        label.Text = Text.Plain($"Scarecrow{apostrophe}s Day Off");
        Assert.Equal($"Scarecrow{apostrophe}s|Day Off", ReadLines(label.ShownLayout));
    }

    [Fact]
    public void Refreshing_all_labels_preprocesses_and_measures_them_again()
    {
        string language = "en";
        var label = new Label(Text.Plain("!Hello"))
        {
            Preprocessor = text => text.Replace("!Hello", language == "en" ? "Hi" : "Guten Tag"),
        };
        World.Add(new Canvas { Children = [label] });
        Frame.Step(0.02f);
        float before = label.Width;

        language = "de";
        Label.RefreshAll();
        Frame.Step(0.02f);
        Assert.True(label.Width > before * 2);
        Assert.Equal("!Hello", label.Text.Name);
        World.Clear();
    }

    [Theory]
    [InlineData("short", 40)]
    [InlineData("a longer text that needs more than one line", 0)]
    [InlineData("a much longer text, a much longer text, a much longer text, a much longer text, longer, longer", 100)]
    public void A_label_grows_with_its_text_between_two_heights(string text, float height)
    {
        var label = new Label(Text.Plain(text)) { FontSize = 20, MinSize = new(0, 40), MaxSize = new(200, 100) };
        label.LayOut();
        Assert.Equal(height > 0 ? height : label.PreferredHeight, label.Height);
        Assert.InRange(label.Height, 40, 100);
    }

    [Fact]
    public void A_font_takes_missing_characters_from_its_fallbacks()
    {
        const char Snowman = '\u2603';
        var body = BodyFont.Instance;
        var fallback = TypefaceFont.Find("DejaVu Sans");
        Assert.SkipWhen(fallback is null, "the font is not installed");

        body.Fallbacks = ["Not Installed", "DejaVu Sans"];
        body.Prewarm($"a{Snowman}");
        var letter = body.GetGlyph('a', FontWeight.Bold);
        var symbol = body.GetGlyph(Snowman, FontWeight.Bold);
        Assert.Equal(fallback.GetGlyph(Snowman, FontWeight.Bold), symbol);
        Assert.NotEqual(letter.Face, symbol.Face);
        Assert.Same(symbol.Face, body.GetFace(FontWeight.Bold, "\u2603"));
        Assert.Same(letter.Face, body.GetFace(FontWeight.Bold, "snow"));
    }

    [Fact]
    public void A_character_that_no_named_font_has_comes_from_any_installed_font()
    {
        const string Snowman = "\u2603";
        Assert.SkipWhen(TypefaceFont.Find("DejaVu Sans") is null, "the font is not installed");

        var body = BodyFont.Instance;
        body.Fallbacks = [];
        body.Prewarm("");
        Assert.Equal(0, body.GetFace(FontWeight.Bold, Snowman).GetGlyphs(Snowman)[0]);
        Assert.NotEqual(0, body.GetGlyph(Snowman[0], FontWeight.Bold).Id);
    }

    /// <summary>Returns the lines of a layout with a bar between them.</summary>
    static string ReadLines(TextLayout layout)
    {
        var lines = layout.Lines.Select(line =>
            string.Concat(layout.Glyphs.Take(line.Start..line.End).Select(static glyph => glyph.Character.Char)));
        return string.Join('|', lines).Replace(" |", "|");
    }
}
