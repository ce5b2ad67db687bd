using Engine;
using Xunit;

namespace Game.Tests;

public class SoundContentTests : GameTest
{
    public SoundContentTests() => SoundGroups.Setup();      // the last game may have ended behind a cover, where all is silent

    [Fact]
    public async Task The_example_that_sound_writers_read_can_be_heard()
    {
        string page = ContentFiles.Read("sounds", "README.md").First().Text;
        SoundLibrary.LoadRecipes([("README.md", page.Split("```")[1])]);
        Assert.InRange(Peak(await Hear("knock")), 0.1f, 0.9f);
        float[] lullaby = await Hear("lullaby");
        Assert.Equal(2 * 4 * 3 * 60 / 80f, SoundLibrary.Get("lullaby").Frames / (float)Mixer.SampleRate);
        Assert.InRange(Peak(lullaby), 0.1f, 0.9f);
    }

    /// <summary>Only what content names is played by itself; the rest are ingredients.</summary>
    [Fact]
    public async Task Every_sound_of_the_game_is_heard_and_none_crackles()
    {
        await CMSManager.BuildCMSTree();
        var clips = CMSManager.GetAtomsOfType<AudioEffect>().Select(effect => effect.audioClipProvider)
            .SelectMany(provider => provider is RandomClipProvider several ? several.clips : [((SingleClipProvider)provider).clip]);
        foreach (var clip in clips.Where(clip => !clip!.IsLarge))
        {
            float[] heard = await Hear(clip!.Name);
            Assert.True(Peak(heard) is > 0.01f and < 0.7f, $"{clip} reaches {Peak(heard)}");
            Assert.True(Math.Abs(heard[0]) < 0.05f && Math.Abs(heard[^1]) < 0.001f, $"{clip} clicks at an end");
        }
    }

    static float Peak(float[] heard) => heard.Max(MathF.Abs);

    static async Task<float[]> Hear(string name)
    {
        var clip = SoundLibrary.Get(name);
        await clip.Load();
        var voice = new Voice { Clip = clip };
        World.Add(new SceneObject { Components = [voice] });
        voice.Play();
        float[] heard = new float[(clip.Frames + clip.TailFrames) * 2];
        Mixer.Mix(heard);
        return heard;
    }
}
