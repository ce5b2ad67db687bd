using System.Globalization;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests synthesizing sounds and music from recipes.</summary>
public class SoundRecipeTests : EngineTest
{
    [Theory]
    [InlineData("sound a\n tone 1 pitch A4 hold 1", 440)]
    [InlineData("sound a\n tone 1 pitch 300..300 hold 1", 300)]
    [InlineData("sound a\n tone 1 pitch x2 hold 1", 880)]
    [InlineData("sound a\n play b pitch C5 hold 1\nsound b\n tone 1 pitch x2 hold x1", 1046.5f)]
    [InlineData("sound a\n tone 1 pitch 400>900 hold 1", 616.6f)]       // the mean of an exponential glide
    public async Task A_sound_has_the_pitch_that_is_written(string recipe, float hertz)
    {
        float[] samples = await Render(recipe);
        int cycles = Enumerable.Range(1, 48_000).Count(i => samples[i - 1] < 0 && samples[i] >= 0);
        Assert.Equal(hertz, cycles, hertz / 100);
    }

    [Theory]
    [InlineData("tempo 60 beats 4", "A", "| x x x x | x - . x |", "0 1 2 3 4 7")]
    [InlineData("tempo 120 beats 3", "A", "| x x - x - - |", "0 0.25 0.75")]
    [InlineData("tempo 60 beats 2 swing .7", "A", "| x x x x | % |", "0 0.7 1 1.7 2 2.7 3 3.7")]
    [InlineData("tempo 60 beats 2", "A B A", "| x . |", "0 3 4")]
    public async Task A_bar_is_divided_evenly_among_its_notes(string options, string form, string bars, string seconds)
    {
        float[] samples = await Render($"""
            sound tick
             tone 1 fall .05
            tune a {options}
             section A
              tick {bars}
             section B
              tick | . . x . |
             form {form}
            """);
        var starts = new List<double>();
        for (int i = 1; i < samples.Length; i++)
        {
            bool isOnset = samples[i] != 0 && samples[Math.Max(i - 2000, 0)..i].All(sample => sample == 0);
            if (isOnset) starts.Add(i / 48_000.0);
        }

        var expectedStarts = seconds.Split(' ').Select(static text => double.Parse(text, CultureInfo.InvariantCulture));
        Assert.Equal(expectedStarts, starts, (expected, found) => Math.Abs(expected - found) < 0.01);
    }

    [Fact]
    public async Task A_phrase_of_four_bars_swells_towards_its_middle_and_ends_with_a_breath()
    {
        float[] samples = await Render("""
            sound t
             tone 1 hold x1
            tune a tempo 60 beats 1 loud .5
             section A
              t | A4 | A4 | A4 | A4 | A4 |
             form A
            """);
        float[][] bars = [.. samples.Chunk(48_000).Take(4).Select(static bar => bar[480..^480])];
        float[] volumes = Array.ConvertAll(bars, static bar => bar.Max());
        Assert.True(MathF.Min(volumes[1], volumes[2]) > 1.05f * MathF.Max(volumes[0], volumes[3]));

        bool[] breaths = Array.ConvertAll(bars, static bar => bar[^4800..].Max() == 0);
        Assert.Equal([false, false, false, true], breaths);
    }

    [Theory]
    [InlineData("Am7", "A2 E3 A2 C3 E3")]
    [InlineData("D/F#", "F#3 A2 A2 D3 F#3")]
    [InlineData("Bbmaj7", "Bb2 F3 A2 Bb2 D3")]
    [InlineData("Cadd9", "C3 G3 C3 D3 E3")]
    [InlineData("C9", "C3 G3 Bb2 C3 D3")]
    public async Task A_chord_gives_its_bass_its_fifth_and_its_tones(string chord, string notes)
    {
        string[] symbols = ["b", "f", "1", "2", "3"];
        for (int i = 0; i < symbols.Length; i++)
        {
            string written = notes.Split(' ')[i];
            float[] actual = await Render(TuneWith(symbols[i]));
            float[] expected = await Render(TuneWith(written));
            Assert.True(actual.AsSpan().SequenceEqual(expected), $"{symbols[i]} of {chord} is {written}");
        }

        string TuneWith(string note) =>
            $"sound t\n tone 1 hold x1\ntune a\n section A\n  chords | {chord} |\n  t from A2 | {note} A4 |\n form A";
    }

    [Fact]
    public async Task The_echoes_of_a_room_are_too_dense_to_be_heard_one_by_one()
    {
        float[] samples = await Render("sound a room 1.5 1\n hiss hold 0 fall .0002");
        float[] echoes = samples[4320..5280];                           // a tenth of a second after the click
        float deviation = MathF.Sqrt(echoes.Average(static sample => sample * sample));

        const float ShareInNoise = 0.317f;                              // of the samples that exceed the deviation
        float share = (float)echoes.Count(sample => MathF.Abs(sample) > deviation) / echoes.Length;
        Assert.InRange(share / ShareInNoise, 0.6f, 1.2f);
    }

    [Theory]
    [InlineData("room 2 .5")]
    [InlineData("repeat 4")]
    public async Task A_sound_does_not_depend_on_where_its_rendering_begins(string options)
    {
        string recipe = $"sound a {options}\n hiss rise .2 hold .5 fall .4 times 15 every .5..0.6";
        float[] expected = await Render(recipe);
        float[] actual = await Render(recipe, firstFrame: 250_001);
        Assert.Equal(expected, actual, static (a, b) => MathF.Abs(a - b) < 0.002f);
    }

    [Theory]
    [InlineData("sound a\n hiss fall .1\n\n tone 1 fal .1",
        "x.txt(4): 'tone' has no option 'fal' that takes 1 number(s)")]
    [InlineData("sound a\n hiss fall", "x.txt(2): 'hiss' has no option 'fall' that takes 0 number(s)")]
    [InlineData("sound a\n bong 1", "x.txt(2): there is no source 'bong' that takes 1 number(s)")]
    [InlineData("sound a # nothing", "x.txt(1): 'a' has no layers")]
    [InlineData("sound a\n play knock", "x.txt(2): there is no sound 'knock'")]
    [InlineData("sound a\n play b\nsound b\n play a", "x.txt(4): 'a' plays itself")]
    [InlineData("sound a\n hiss\nsound a\n hiss", "x.txt(3): 'a' is already defined")]
    [InlineData("hiss", "x.txt(1): a recipe must begin with 'sound', 'tune' or 'phrase'")]
    [InlineData("sound a\n tone 1\ntune t\n section A\n a | C4 H4 |\n form A",
        "x.txt(5): 'H4' is not a note or a tone of a chord")]
    [InlineData("tune t\n section A\n chords | Am Xm |\n form A", "x.txt(3): there is no chord 'Xm'")]
    [InlineData("sound a\n tone 1\ntune t\n section A\n a | C4 |\n form A Z", "x.txt(6): there is no section 'Z'")]
    public void An_error_names_its_file_and_line(string recipe, string message) =>
        Assert.Equal(message, Assert.Throws<ContentError>(() => SoundLibrary.LoadRecipes([("x.txt", recipe)])).Message);

    /// <summary>Plays the sound "a" of a recipe through the mixer and returns the left channel.</summary>
    static async Task<float[]> Render(string recipe, int firstFrame = 0)
    {
        World.Clear();
        StaticState.Reset();
        Mixer.SetGroup("Master", 0);
        Mixer.Mix(new float[960]);              // the volume that another test has left changes over a block
        SoundLibrary.LoadRecipes([("x.txt", recipe)]);
        var clip = SoundLibrary.Get("a");
        clip.Unload();                          // an earlier call may have rendered the same recipe
        await clip.Load(firstFrame);
        var voice = new Voice { Clip = clip };
        World.Add(new SceneObject { Components = [voice] });
        voice.Play();
        float[] samples = new float[(clip.Frames + clip.TailFrames + 480) * 2];
        Mixer.Mix(samples);
        return [.. samples.Where((_, i) => i % 2 == 0)];
    }
}
