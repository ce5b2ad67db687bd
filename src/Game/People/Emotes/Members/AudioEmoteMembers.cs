using Engine;
using Framework;

namespace Game;

/// <summary>A piece of a scripted sequence that plays a sound, and can wait until it is over.</summary>
public sealed class PlayAudioEffectEmoteAction : IEmoteAction, ICompletionYielder
{
    const float FadeOutSeconds = 0.2f;

    public AudioEffect? audioEffect;
    public bool looping;
    public bool wantsToYield = true;

    AudioPoolContext playback;

    /// <summary>An optional audio source to play the sound on, instead of a pooled one.</summary>
    public Voice? playAtAudioSource { get => field.Alive; init; }

    /// <summary>An optional object at whose position the sound plays. Such a sound never loops.</summary>
    public SceneObject? playAtTransform { get => field.Alive; init; }

    bool ICompletionYielder.WantsToYield => wantsToYield;

    public bool IsComplete => playAtAudioSource is { } source
        ? !source.IsPlaying
        : playback is not { IsActive: true, AudioSource.IsPlaying: true };

    public void Emote(EmoteContext context)
    {
        if (audioEffect is null) return;

        if (playAtAudioSource is { } source) audioEffect.PlayAtSource(source, looping);
        else if (playAtTransform is { } target) playback = audioEffect.PlayAt(target);
        else playback = looping ? audioEffect.PlayLooping() : audioEffect.Play();
    }

    public void StopEmote(EmoteContext context)
    {
        if (playAtAudioSource is { } source) AudioEffect.FadeOutAndStop(source, FadeOutSeconds);
        else AudioEffect.FadeOutAndStop(playback, FadeOutSeconds);
    }
}

/// <summary>Base class of the pieces of a scripted sequence that control a named music track.</summary>
public abstract class BaseTrackEmote : IEmoteAction
{
    public MusicTrackName? musicTrackName;

    /// <summary>The duration of the fade, in seconds.</summary>
    public float fadeTime = ITrackPlayer.FADE_TIME;

    public void Emote(EmoteContext context)
    {
        if (musicTrackName is not null) Control(musicTrackName.trackName);
    }

    protected abstract void Control(string trackName);
}

/// <summary>A piece of a scripted sequence that crossfades a music track to other music.</summary>
public sealed class PlayTrackEmote : BaseTrackEmote
{
    public AudioEffect? effect;

    protected override void Control(string trackName) =>
        ((ITrackPlayer)new TrackPlayerInstance(trackName, effect)).PlayTrack(fadeTime);
}

/// <summary>A piece of a scripted sequence that fades a music track out and pauses it.</summary>
public sealed class PauseTrackEmote : BaseTrackEmote
{
    protected override void Control(string trackName) => ITrackPlayer.PauseTrack(trackName, fadeTime);
}

/// <summary>A piece of a scripted sequence that resumes a paused music track and fades it in.</summary>
public sealed class ResumeTrackEmote : BaseTrackEmote
{
    protected override void Control(string trackName) => ITrackPlayer.ResumeTrack(trackName, fadeTime);
}

/// <summary>A piece of a scripted sequence that fades a music track out and stops it.</summary>
public sealed class StopTrackEmote : BaseTrackEmote
{
    protected override void Control(string trackName) => ITrackPlayer.StopTrack(trackName, fadeTime);
}
