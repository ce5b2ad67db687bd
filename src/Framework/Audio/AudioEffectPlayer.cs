using Engine;

namespace Framework;

/// <summary>A component that plays a sound effect at its object when enabled, when disabled, or on request.</summary>
public sealed class AudioEffectPlayer : Component, IContentComponent
{
    const float FadeSeconds = 0.2f;

    public AudioEffect? audioEffect;
    public bool playWhenEnabled, playWhenDisabled;

    /// <summary>
    /// The audio source to play the sound effect on, which moves with its object. If null, a pooled one is used, which
    /// outlives the scene object.
    /// </summary>
    public Voice? source;

    AudioPoolContext context;
    Voice? overrideSource;

    public void PlayHere()
    {
        if (source is not null) audioEffect?.PlayAtSource(source);
        else PlayAt(Object);
    }

    /// <summary>Plays the sound effect at another object's position.</summary>
    public void PlayAt(SceneObject target) => context = audioEffect?.PlayAt(target) ?? context;

    /// <summary>Plays the sound effect on another audio source, replacing what it was playing.</summary>
    public void PlayAtSource(Voice source)
    {
        if (audioEffect is null) return;

        overrideSource = source;
        audioEffect.PlayAtSource(source);
    }

    /// <summary>Quickly fades out what this component has started, wherever that plays.</summary>
    public void Stop()
    {
        if (audioEffect is null) return;

        AudioEffect.FadeOutAndStop(source, FadeSeconds);
        AudioEffect.FadeOutAndStop(overrideSource, FadeSeconds);
        AudioEffect.FadeOutAndStop(context, FadeSeconds);
        overrideSource = null;
    }

    protected override void OnEnabled()
    {
        context = AudioPoolContext.Empty;
        overrideSource = null;
        if (playWhenEnabled) PlayHere();
    }

    protected override void OnDisabled()
    {
        if (playWhenDisabled) PlayHere();
    }
}
