using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Records sounds in interleaved stereo as their recipes give them, before the game's mixer groups change their volume.
/// </summary>
public static class SoundRecorder
{
    /// <summary>Renders a clip and records it to the end of its decay.</summary>
    /// <param name="extraLoopSeconds">
    /// If above 0, the clip is looped for that long after its end, so that the loop point can be heard.
    /// </param>
    public static async Task<float[]> Record(SoundClip clip, int extraLoopSeconds = 0)
    {
        Mixer.SetGroup("Master", decibels: 0);
        Mixer.Mix(new float[Mixer.SampleRate]);         // lets go of the volume and the sounds of before

        await clip.Load();
        var voice = new Voice { Clip = clip, Loop = extraLoopSeconds > 0 };
        var source = World.Add(new SceneObject { Components = [voice] });
        voice.Play();

        int extraFrames = voice.Loop ? extraLoopSeconds * Mixer.SampleRate : clip.TailFrames;
        float[] samples = new float[(clip.Frames + extraFrames) * 2];
        Mixer.Mix(samples);

        source.Destroy();
        return samples;
    }

    /// <summary>Returns all clips among which a provider chooses.</summary>
    public static IEnumerable<SoundClip> GetClips(IAudioClipProvider provider) => provider switch
    {
        RandomClipProvider random => random.clips.OfType<SoundClip>(),
        ConditionalPriorityClipProvider choice => choice.clips.SelectMany(entry => GetClips(entry.AudioClipProvider)),
        _ => [((SingleClipProvider)provider).clip!],
    };

    /// <summary>Renders and records all music of the game.</summary>
    public static async Task<Dictionary<string, float[]>> RecordMusic()
    {
        SoundClip[] music = [.. CMSManager.GetAtomsOfType<AudioEffect>()
            .Where(static effect => effect.mixerGroup?.Name == "Music")
            .SelectMany(static effect => GetClips(effect.audioClipProvider))
            .Distinct()];
        await Task.WhenAll(music.Select(static clip => clip.Load()));

        Dictionary<string, float[]> recordings = [];
        foreach (var clip in music) recordings[clip.Name] = await Record(clip);
        return recordings;
    }
}
