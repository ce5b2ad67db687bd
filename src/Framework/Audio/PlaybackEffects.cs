namespace Framework;

/// <summary>An effect that plays a sound once, and can fade it out when it is stopped.</summary>
public sealed class PlayAudioEffect : Effect, IStoppableEffect
{
    const float FadeOutSeconds = 0.2f;

    public required AudioEffect audioEffect;

    /// <summary>Whether a stop cuts the sound short.</summary>
    public bool stoppable;

    AudioPoolContext playback;

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        if (stoppable) AudioEffect.FadeOutAndStop(playback, FadeOutSeconds);
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => playback = audioEffect.Play();
}

/// <summary>
/// An effect that plays music on a named track until it is stopped, also in place of the scene's own music.
/// </summary>
public sealed class PlayBackgroundAudioEffect : Effect, IStoppableEffect, ITrackPlayer
{
    public required AudioEffect _audioEffect;
    public required MusicTrackName _musicTrackName;

    string ITrackPlayer.trackName => _musicTrackName.trackName;
    AudioEffect ITrackPlayer.audioEffect => _audioEffect;

    public void RemoveEffect(GameplayEffect gameplayEffect) => SceneTracks.GiveBack(this);

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => SceneTracks.TakeOver(this);
}
