using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Tests what differs between the performances of a tune, and what does not.</summary>
public class PerformanceTests
{
    const string Instruments = "sound low\n tone 1 hold x1\nsound high\n tone 1 hold x1\nsound drum\n tone 1 hold x1\n";

    [Theory]
    [InlineData("low | C4 / D4 |", "A", "C4", "D4")]
    [InlineData("low | C4 / D4 | % |", "A", "C4 C4", "C4 D4", "D4 C4", "D4 D4")]
    [InlineData("low | C4 |\n high | G4 | A4 |", "A / A A", "C4 G4 C4 A4", "C4 G4 C4 A4 C4 G4 C4 A4")]
    [InlineData("low | C4 |\n or high | C5 |", "A A", "C4 C5", "C5 C4")]           // nobody plays twice in a row
    [InlineData("low | C4 |\n or high | C5 |\n with drum | G5 |", "A", "C4", "C5 G5")]
    [InlineData("low pass 1 | C4 |\n or high | C5 |\n or drum pass 2 | G5 |", "A A", "C4 C5", "C4 G5", "C5 G5")]
    [InlineData("low | C4 |\n high chance .5 | C5 |", "A", "C4", "C4 C5")]
    [InlineData("low chance .5 | C4 |\n with high | C5 |\n drum | G5 |", "A", "C4 C5 G5", "G5")]
    public void A_score_says_what_may_differ(string lines, string form, params string[] expected)
    {
        var tune = Parse($"tune a beats 1\n section A\n {lines}\n form {form}");
        var performances = Enumerable.Range(1, 100).Select(seed => Describe((Performance)tune.PerformAnew(seed)));
        Assert.Equal(expected.Order(), performances.Distinct().Order());
    }

    [Fact]
    public void The_tempo_gives_way_at_the_end_and_a_little_before_each_section()
    {
        var tune = Parse("tune a tempo 60 beats 2 slowing .4 rest 30\n section A\n  low | C4 | C4 | C4 | C4 |\n form A A");
        float[] sectionSeconds =
            [.. tune.Arrangement.Select(static entry => MathF.Round(entry.Pass.End - entry.Pass.Start, 2))];

        Assert.Equal([8.1f, 8.8f], sectionSeconds);
        Assert.Equal((16.9f, 30), (tune.Frames / (float)Mixer.SampleRate, tune.RestSeconds));
    }

    [Theory]
    [InlineData("low | C4 / H4 |\n form A", "x.txt(9): 'H4' is not a note or a tone of a chord")]
    [InlineData("or low | C4 |\n form A", "x.txt(9): 'or' needs a line of music above it")]
    [InlineData("chords | C / F |\n form A", "x.txt(9): chords have no alternatives, because all instruments follow them")]
    [InlineData("low | C4 |\n form A /", "x.txt(10): a form needs a section")]
    public void An_error_in_what_may_differ_names_its_line(string lines, string message) =>
        Assert.Equal(message, Assert.Throws<ContentError>(() => Parse($"tune a\n section A\n {lines}")).Message);

    static Performance Parse(string tune) =>
        Assert.Single(ScoreReader.ReadTunes([("x.txt", $"{Instruments}{tune}")]));

    static string Describe(Performance tune) => string.Join(' ',
        from passage in ScoreReader.Read(tune)
        from note in passage.Notes.OrderBy(static note => note.Start).ThenBy(static note => note.Semitone)
        select note.ToString().Split(' ')[^1]);
}
