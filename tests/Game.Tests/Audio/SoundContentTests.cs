using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Tests that the game's sound recipes render audibly and cleanly.</summary>
public class SoundContentTests : GameTest
{
    // An earlier test may have ended on a loading screen, which mutes the mixer groups.
    public SoundContentTests() => SoundGroups.Setup();

    [Fact]
    public async Task The_example_on_the_sounds_page_is_audible_and_has_the_right_length()
    {
        string page = ContentFiles.Read("sounds", "README.md").First().Text;
        SoundLibrary.LoadRecipes([("README.md", page.Split("```")[1])]);
        Assert.InRange(Peak(await Render("knock")), 0.1f, 0.9f);
        float[] lullaby = await Render("lullaby");
        Assert.Equal(2 * 4 * 3 * 60 / 80f, SoundLibrary.Get("lullaby").Frames / (float)Mixer.SampleRate);
        Assert.InRange(Peak(lullaby), 0.1f, 0.9f);
    }

    // Only the clips that effects refer to are checked: the other recipes are just layers and instruments.
    [Fact]
    public async Task Every_short_sound_of_the_game_is_audible_and_neither_clips_nor_clicks()
    {
        await CMSManager.BuildCMSTree();
        var clips = CMSManager.GetAtomsOfType<AudioEffect>().SelectMany(effect => GetClips(effect.audioClipProvider));
        foreach (var clip in clips.Where(clip => !clip!.IsLarge))
        {
            float[] samples = await Render(clip!.Name);
            Assert.True(Peak(samples) is > 0.01f and < 0.7f, $"{clip} reaches {Peak(samples)}");
            Assert.True(Math.Abs(samples[0]) < 0.05f && Math.Abs(samples[^1]) < 0.001f, $"{clip} clicks at an end");
        }
    }

    static SoundClip?[] GetClips(IAudioClipProvider provider) =>
        provider is RandomClipProvider random ? random.clips : [((SingleClipProvider)provider).clip];

    static float Peak(float[] samples) => samples.Max(MathF.Abs);

    static async Task<float[]> Render(string name)
    {
        var clip = SoundLibrary.Get(name);
        await clip.Load();
        var voice = new Voice { Clip = clip };
        World.Add(new SceneObject { Components = [voice] });
        voice.Play();
        float[] samples = new float[(clip.Frames + clip.TailFrames) * 2];
        Mixer.Mix(samples);
        return samples;
    }
}
