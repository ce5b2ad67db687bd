using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Records sounds as they leave the mixer, in interleaved stereo.</summary>
public static class SoundRecorder
{
    /// <summary>Renders a clip and records it to the end of its decay.</summary>
    /// <param name="extraLoopSeconds">
    /// If above 0, the clip is looped for that long after its end, so that the loop point can be heard.
    /// </param>
    public static async Task<float[]> Record(SoundClip clip, int extraLoopSeconds = 0)
    {
        await clip.Load();
        var voice = new Voice { Clip = clip, Loop = extraLoopSeconds > 0 };
        var source = World.Add(new SceneObject { Components = [voice] });
        voice.Play();

        int extraFrames = voice.Loop ? extraLoopSeconds * Mixer.SampleRate : clip.TailFrames;
        float[] samples = new float[(clip.Frames + extraFrames) * 2];
        Mixer.Mix(samples);

        source.Destroy();
        Mixer.Mix(new float[Mixer.SampleRate]);         // discards the fade-out, or the next recording would have it
        return samples;
    }

    /// <summary>Renders and records the music of every place, at the level at which the game plays it.</summary>
    public static async Task<Dictionary<string, float[]>> RecordMusicOfPlaces()
    {
        var music = GameScenes.Places.ToDictionary(place => place, place => GetClip($"music_{place}"));
        await Task.WhenAll(music.Values.Select(static clip => clip.Load()));

        Dictionary<string, float[]> recordings = [];
        foreach (var (place, clip) in music) recordings[place] = await Record(clip);
        return recordings;

        static SoundClip GetClip(string effect) =>
            ((SingleClipProvider)CMSManager.Get<AudioEffect>(effect).audioClipProvider).clip!;
    }
}
