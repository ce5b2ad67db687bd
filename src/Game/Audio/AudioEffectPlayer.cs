using Engine;

namespace Game;

/// <summary>A component that plays a sound effect at its object when enabled, when disabled, or on request.</summary>
public sealed class AudioEffectPlayer : Component
{
    const float FadeSeconds = 0.2f;

    public AudioEffect? audioEffect;
    public bool playWhenEnabled, playWhenDisabled;

    /// <summary>
    /// The audio source to play the sound effect on. If null, a pooled one is used, which outlives the scene object.
    /// </summary>
    public Voice? source;

    AudioPoolContext context;

    public void PlayHere()
    {
        if (source is not null) audioEffect?.PlayAtSource(source);
        else context = audioEffect?.PlayAt(Object) ?? AudioPoolContext.Empty;
    }

    /// <summary>Quickly fades out the sound effect that this component started last.</summary>
    public void Stop()
    {
        AudioEffect.FadeOutAndStop(source, FadeSeconds);
        AudioEffect.FadeOutAndStop(context, FadeSeconds);
    }

    protected override void OnEnabled()
    {
        context = AudioPoolContext.Empty;
        if (playWhenEnabled) PlayHere();
    }

    protected override void OnDisabled()
    {
        if (playWhenDisabled) PlayHere();
    }
}
