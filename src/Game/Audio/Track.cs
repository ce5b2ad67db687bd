using Engine;

namespace Game;

/// <summary>What plays under a name.</summary>
sealed record Track(AudioEffect AudioEffect, AudioPoolContext Context)
{
    Voice Source => Context.AudioSource!;

    public bool IsPlaying => Source.Exists() && Source.Object.Active && Source.IsPlaying;

    public void FadeIn(float seconds)
    {
        if (!Source.Exists() || !Source.Object.IsActiveInWorld) return;
        Tween.StopAll(Source);
        float volume = AudioEffect.GetVolume();
        Tween.Run(Source, seconds, share => Source.Volume = volume * share, Easing.OutQuad);
        Source.Play();
    }

    public void FadeOutAndPause(float seconds)
    {
        Tween.StopAll(Source);
        float start = Source.Volume;
        Tween.Run(Source, seconds, share => Source.Volume = start * (1 - share), Easing.InQuad, done: Source.Pause);
    }
}
