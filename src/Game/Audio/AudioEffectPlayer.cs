using Engine;

namespace Game;

/// <summary>Plays an effect when its object appears or goes, or when somebody says so.</summary>
public sealed class AudioEffectPlayer : Component
{
    const float FadeSeconds = 0.2f;

    public AudioEffect? audioEffect;
    public bool playWhenEnabled, playWhenDisabled;
    public Voice? source;                               // without one, the sound has a voice of its own and outlives the object

    AudioPoolContext context;

    public void PlayHere()
    {
        if (source is not null) audioEffect?.PlayAtSource(source);
        else context = audioEffect?.PlayAt(Object) ?? default;
    }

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
