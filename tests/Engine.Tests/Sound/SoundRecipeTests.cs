using Xunit;

namespace Engine.Tests;

public class SoundRecipeTests
{
    [Theory]
    [InlineData("sound a\n tone 1 pitch A4 hold 1", 440)]
    [InlineData("sound a\n tone 1 pitch 300..300 hold 1", 300)]
    [InlineData("sound a\n tone 1 pitch x2 hold 1", 880)]
    [InlineData("sound a\n play b pitch C5 hold 1\nsound b\n tone 1 pitch x2 hold x1", 1046.5f)]
    [InlineData("sound a\n tone 1 pitch 400>900 hold 1", 616.6f)]       // on average: the glide takes equal steps for the ear
    public async Task A_sound_has_the_pitch_that_is_written(string recipe, float hertz)
    {
        float[] heard = await Hear(recipe);
        int turns = Enumerable.Range(1, 48_000).Count(i => heard[i - 1] < 0 && heard[i] >= 0);
        Assert.Equal(hertz, turns, hertz / 100);
    }

    [Theory]
    [InlineData("tempo 60 beats 4", "A", "| x x x x | x - . x |", "0 1 2 3 4 7")]
    [InlineData("tempo 120 beats 3", "A", "| x x - x - - |", "0 0.25 0.75")]
    [InlineData("tempo 60 beats 2 swing .7", "A", "| x x x x | % |", "0 0.7 1 1.7 2 2.7 3 3.7")]
    [InlineData("tempo 60 beats 2", "A B A", "| x . |", "0 3 4")]
    public async Task A_bar_is_divided_evenly_among_its_notes(string measure, string form, string bars, string seconds)
    {
        float[] heard = await Hear($"""
            sound tick
             tone 1 fall .05
            tune a {measure}
             section A
              tick {bars}
             section B
              tick | . . x . |
             form {form}
            """);
        var starts = new List<double>();
        for (int i = 1; i < heard.Length; i++)
            if (heard[i] != 0 && heard[Math.Max(i - 2000, 0)..i].All(sample => sample == 0)) starts.Add(i / 48_000.0);
        Assert.Equal(seconds.Split(' ').Select(double.Parse), starts, (expected, found) => Math.Abs(expected - found) < 0.01);
    }

    [Theory]
    [InlineData("Am7", "A2 E3 A2 C3 E3")]
    [InlineData("D/F#", "F#3 A2 A2 D3 F#3")]
    [InlineData("Bbmaj7", "Bb2 F3 A2 Bb2 D3")]
    public async Task A_chord_gives_its_bass_its_fifth_and_its_tones(string chord, string notes)
    {
        string[] steps = ["b", "f", "1", "2", "3"];
        for (int i = 0; i < steps.Length; i++)
        {
            string written = notes.Split(' ')[i];
            float[] meant = await Hear(Play(steps[i])), expected = await Hear(Play(written));
            Assert.True(meant.AsSpan().SequenceEqual(expected), $"{steps[i]} of {chord} is {written}");
        }

        string Play(string note) => $"sound t\n tone 1 hold x1\ntune a\n section A\n  chords | {chord} |\n  t from A2 | {note} |\n form A";
    }

    [Theory]
    [InlineData("sound a\n hiss fall .1\n\n tone 1 fal .1", "x.txt(4): 'tone' does not know 'fal' with 1 numbers")]
    [InlineData("sound a\n hiss fall", "x.txt(2): 'hiss' does not know 'fall' with 0 numbers")]
    [InlineData("sound a\n bong 1", "x.txt(2): there is no 'bong' with 1 numbers")]
    [InlineData("sound a # nothing", "x.txt(1): 'a' has no layers")]
    [InlineData("sound a\n play knock", "x.txt(2): there is no sound 'knock'")]
    [InlineData("sound a\n play b\nsound b\n play a", "x.txt(4): 'a' plays itself")]
    [InlineData("sound a\n hiss\nsound a\n hiss", "x.txt(3): the name 'a' is taken")]
    [InlineData("hiss", "x.txt(1): a recipe begins with 'sound', 'tune' or 'phrase'")]
    [InlineData("sound a\n tone 1\ntune t\n section A\n a | C4 H4 |\n form A", "x.txt(5): 'H4' is no note here")]
    [InlineData("tune t\n section A\n chords | Am Xm |\n form A", "x.txt(3): there is no chord 'Xm'")]
    [InlineData("sound a\n tone 1\ntune t\n section A\n a | C4 |\n form A Z", "x.txt(6): there is no section 'Z'")]
    public void A_mistake_names_its_file_and_line(string recipe, string message) =>
        Assert.Equal(message, Assert.Throws<ContentError>(() => SoundLibrary.LoadRecipes([("x.txt", recipe)])).Message);

    /// <summary>The left half of the sound "a".</summary>
    static async Task<float[]> Hear(string recipe)
    {
        World.Clear();
        StaticState.Reset();
        Mixer.SetGroup("Master", 0);
        SoundLibrary.LoadRecipes([("x.txt", recipe)]);
        var clip = SoundLibrary.Get("a");
        await clip.Load();
        var voice = new Voice { Clip = clip };
        World.Add(new SceneObject { Components = [voice] });
        voice.Play();
        float[] heard = new float[(clip.Frames + clip.TailFrames + 480) * 2];
        Mixer.Mix(heard);
        return [.. heard.Where((_, i) => i % 2 == 0)];
    }
}
