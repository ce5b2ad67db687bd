using Engine;

namespace Framework;

/// <summary>The sound effect that is playing on a named music track, and the handle to its playback.</summary>
sealed record Track(AudioEffect AudioEffect, AudioPoolContext Context)
{
    bool isPausing;

    /// <summary>Whether the music on a track plays, and is not fading out for a pause.</summary>
    public bool IsPlaying => !isPausing && Source.Exists() && Source.Object.Active && Source.IsPlaying;

    Voice Source => Context.AudioSource!;

    /// <summary>Starts or resumes the music on a track and fades it from silence to its normal volume.</summary>
    public void FadeIn(float seconds)
    {
        if (!Source.Exists() || !Source.Object.IsActiveInWorld) return;

        isPausing = false;
        Tween.StopAll(Source);
        float volume = AudioEffect.GetVolume();
        Tween.Run(Source, seconds, progress => Source.Volume = volume * progress, Easing.OutQuad);
        Source.Play();
    }

    public void FadeOutAndPause(float seconds)
    {
        isPausing = true;
        Tween.StopAll(Source);
        float startVolume = Source.Volume;
        Tween.Run(Source, seconds, SetVolume, Easing.InQuad, done: Source.Pause);

        void SetVolume(float progress) => Source.Volume = startVolume * (1 - progress);
    }
}
