using Xunit;

namespace Engine.Tests;

public class OutputTests
{
    class Settings
    {
        [SavedAs("m_Keys", "m_Values")] public Dictionary<int, string> entries = new() { [10] = "0.8" };
        public Dictionary<string, int> counters = new() { ["Books \"sold\""] = 3 };
    }

    [Fact]
    public void Saves_have_their_exact_form()
    {
        const string Text = """{"entries":{"m_Keys":[10],"m_Values":["0.8"]},"counters":{"keyData":["Books \"sold\""],"valueData":[3]}}""";
        Assert.Equal(Text, SaveJson.Write(new Settings()));
        Assert.Equal(3, SaveJson.Read<Settings>(Text)!.counters["Books \"sold\""]);
    }

    [Theory]
    [InlineData("Bücher\u00ADschiff", 500, "Bücherschiff")]
    [InlineData("Bücher\u00ADschiff", 100, "Bücher-|schiff")]
    [InlineData("a <b>bold</b> <KEY>", 500, "a bold <KEY>")]
    public void Text_breaks_at_soft_hyphens_and_hides_only_known_tags(string text, float width, string shown)
    {
        string fonts = Path.Combine(AppContext.BaseDirectory, "engine", "fonts");
        var font = new FontFace($"{fonts}/OpenSans-Medium.ttf", $"{fonts}/OpenSans-Bold.ttf");
        var layout = new TextLayout(RichText.Parse(text, Colour.Black), font, size: 24, width);
        var lines = layout.Symbols.GroupBy(placed => placed.Position.Y, placed => placed.Symbol.Char);
        Assert.Equal(shown, string.Join('|', lines.Select(line => string.Concat(line))));
    }
}
