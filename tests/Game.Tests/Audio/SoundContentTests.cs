using System.Text.RegularExpressions;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests that the game's sound recipes render audibly and cleanly.</summary>
public class SoundContentTests : GameTest
{
    [Fact]
    public async Task The_example_on_the_sounds_page_is_audible_and_has_the_right_length()
    {
        string page = ContentFiles.Read("sounds", "README.md").First().Text;
        SoundLibrary.LoadRecipes([("README.md", page.Split("```")[1])]);
        Assert.InRange(Peak(await SoundRecorder.Record("knock")), 0.1f, 0.9f);
        float[] lullaby = await SoundRecorder.Record("lullaby");
        Assert.Equal(2 * 4 * 3 * 60 / 80f, SoundLibrary.Get("lullaby").Frames / (float)Mixer.SampleRate);
        Assert.InRange(Peak(lullaby), 0.1f, 0.9f);
    }

    [Fact]
    public void The_second_lullaby_on_the_sounds_page_is_never_played_the_same_way()
    {
        var files = ContentFiles.Read("sounds", "*").ToDictionary(static file => file.Name, static file => file.Text);
        string example = files["sounds/README.md"].Split("```").First(static block => block.Contains(" slowing "));
        SoundLibrary.LoadRecipes([("README.md", example), ("instruments.txt", files["sounds/instruments.txt"])]);
        var lullaby = SoundLibrary.Get("lullaby");
        Assert.Equal(5, Enumerable.Range(1, 5).Select(seed => lullaby.PerformAnew(seed).Frames).Distinct().Count());
    }

    [Fact]
    public async Task No_note_of_a_melody_stands_out_in_a_room()
    {
        string[] scale = ["C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"];
        string[] notes = [.. from octave in Enumerable.Range(4, 2) from name in scale select $"{name}{octave}"];
        SoundLibrary.LoadRecipes([("notes.txt", string.Concat(notes.Select(static note =>
            $"sound {note}  loud .3  room 2 .18\n    tone 1  pitch {note}  hold 1\n")))]);

        List<double> loudness = [];
        foreach (string note in notes) loudness.Add(LoudnessMeter.MeasureLoudest(await SoundRecorder.Record(note)));
        Assert.InRange(loudness.Max() - loudness.Average(), 0, 3);
    }

    [Fact]
    public void All_that_rings_in_the_interface_belongs_to_the_keys_of_all_music()
    {
        string recipes = ContentFiles.Read("sounds", "interface.txt").Single().Text;
        var notes = Regex.Matches(recipes, @"pitch ([A-G][#b]?)\d").Select(static match => match.Groups[1].Value);
        Assert.Equal(["C", "D", "G"], notes.Distinct().Order());
    }

    // Only the clips that effects refer to are checked: the other recipes are just layers and instruments.
    [Fact]
    public async Task Every_short_sound_of_the_game_is_audible_and_neither_clips_nor_clicks()
    {
        await CMSManager.BuildCMSTree();
        var clips = CMSManager.GetAtomsOfType<AudioEffect>()
            .SelectMany(static effect => SoundRecorder.GetClips(effect.audioClipProvider));
        foreach (var clip in clips.Where(static clip => !clip.IsLarge))
        {
            float[] samples = await SoundRecorder.Record(clip);
            Assert.True(Peak(samples) is > 0.01f and < 0.7f, $"{clip} reaches {Peak(samples)}");
            Assert.True(Math.Abs(samples[0]) < 0.05f && Math.Abs(samples[^1]) < 0.001f, $"{clip} clicks at an end");
            Assert.True(ClickDetector.Find(samples) is [], $"{clip} clicks");
        }
    }

    [Fact]
    public async Task All_music_is_wide_and_equally_loud_and_neither_clips_nor_clicks()
    {
        await CMSManager.BuildCMSTree();
        var recordings = await SoundRecorder.RecordMusic();
        double[] loudness = [.. recordings.Values.Select(static recording => LoudnessMeter.Measure(recording))];
        Assert.InRange(loudness.Max() - loudness.Min(), 0, 0.5);
        foreach (var (name, recording) in recordings)
        {
            Assert.True(Peak(recording) < 0.8f, $"{name} reaches {Peak(recording)}");
            Assert.True(ClickDetector.Find(recording) is [], $"{name} clicks");
            Assert.True(StereoMeter.MeasureCorrelation(recording) <= 0.9, $"the band of {name} stands in one spot");
        }
    }

    static float Peak(float[] samples) => samples.Max(MathF.Abs);
}
