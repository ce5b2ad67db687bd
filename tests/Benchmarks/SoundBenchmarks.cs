/*
 * Measures reading the sound recipes, synthesizing one piece of music and mixing 32 looping voices
 * of it into a buffer.
 */
using Engine;

namespace Benchmarks;

/// <summary>Measures parsing sound recipes, synthesizing music and mixing voices.</summary>
static class SoundBenchmarks
{
    public static void Run()
    {
        Figure.MeasureOnce("all sounds and music read, cold", 100,
            () => SoundLibrary.LoadRecipes(ContentFiles.Read("sounds", "*.txt")));
        Figure.MeasureOnce("three minutes of music synthesized", 4000,
            () => SoundLibrary.Get("music-menu").Load().Wait());

        // Pitch runs from 0.9 to 1.21 and pan from 0 to 31/32, so no two voices are alike.
        for (int i = 0; i < 32; i++)
        {
            var voice = new Voice { Clip = "music-menu", Loop = true, Pitch = 0.9f + i * 0.01f, Pan = i / 32f };
            World.Add(new SceneObject { Components = [voice] });
            voice.Play();
        }
        // A hundredth of a second, with two values per sample for left and right: at a rate of
        // 48,000 that would be 960.
        float[] output = new float[Mixer.SampleRate / 100 * 2];
        Figure.MeasurePerCall("32 voices mixed for 10 ms of sound", 300, () => Mixer.Mix(output), calls: 100, bytes: 0);
        World.Clear();
    }
}
