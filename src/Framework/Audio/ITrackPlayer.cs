using Engine;

namespace Framework;

/// <summary>
/// Plays looping music or ambience on a named track. A track plays one effect at a time and crossfades to the next. It
/// keeps playing across scene changes until it is stopped.
/// </summary>
public interface ITrackPlayer
{
    /// <summary>The default duration of a music fade, in seconds.</summary>
    const float FADE_TIME = 3;

    private static readonly Dictionary<string, Track> tracks = [];

    string trackName { get; }
    AudioEffect? audioEffect { get; }

    private bool IsSetupCorrectly => audioEffect is not null && trackName != "";

    /// <summary>
    /// Crossfades the named music track to this object's music, or resumes the track if that music is paused on it.
    /// </summary>
    /// <param name="fadeTime">The seconds of the crossfade. Resuming always takes the default fade time.</param>
    void PlayTrack(float fadeTime)
    {
        if (!IsSetupCorrectly) return;

        var track = FindTrack(trackName);
        if (track is null || track.AudioEffect != audioEffect) CrossFade(track, fadeTime);
        else if (!track.IsPlaying) ResumeTrack(trackName, FADE_TIME);
    }

    /// <summary>
    /// Fades out and stops the named music track if it is playing this object's music; otherwise logs a warning.
    /// </summary>
    void StopTrack()
    {
        if (!IsSetupCorrectly) return;

        if (FindTrack(trackName) is not { } track)
            Log.Warning($"TrackPlayer tried to stop {trackName}, which is not active.");
        else if (track.AudioEffect != audioEffect)
            Log.Warning("This TrackPlayer tried to stop a track, while it was not playing on that track.");
        else
            StopTrack(trackName, FADE_TIME);
    }

    /// <summary>Pauses the music track that this object controls at once, whichever music is playing on it.</summary>
    void PauseTrack()
    {
        if (IsSetupCorrectly) PauseTrack(trackName, fadeTime: 0);
    }

    /// <summary>
    /// Resumes and fades in the music track that this object controls, whichever music was playing on it.
    /// </summary>
    void ResumeTrack()
    {
        if (IsSetupCorrectly) ResumeTrack(trackName, FADE_TIME);
    }

    /// <summary>Fades out the named music track over the given seconds and stops it.</summary>
    static void StopTrack(string trackName, float fadeTime)
    {
        if (FindTrack(trackName) is { } track) AudioEffect.FadeOutAndStop(track.Context, fadeTime);
        else Log.Warning("This TrackPlayer tried to stop a track that does not exits.");

        tracks.Remove(trackName);
    }

    /// <summary>Fades out the named music track over the given seconds and pauses it.</summary>
    static void PauseTrack(string trackName, float fadeTime)
    {
        if (FindTrack(trackName) is { } track) track.FadeOutAndPause(fadeTime);
        else Log.Warning($"TrackPlayer tried to pause {trackName}, which is not active.");
    }

    /// <summary>Resumes the named music track and fades it in over the given seconds.</summary>
    static void ResumeTrack(string trackName, float fadeTime)
    {
        if (FindTrack(trackName) is { } track) track.FadeIn(fadeTime);
        else Log.Warning($"TrackPlayer tried to resume {trackName}, which is not active.");
    }

    /// <summary>Returns whether anything plays on the named track, and is not fading out for a pause.</summary>
    internal static bool IsPlaying(string trackName) => FindTrack(trackName) is { IsPlaying: true };

    private void CrossFade(Track? previous, float fadeTime)
    {
        if (previous is not null) AudioEffect.FadeOutAndStop(previous.Context, fadeTime);
        tracks.Remove(trackName);

        var context = audioEffect!.PlayLooping();
        if (!context.IsActive) return;

        var track = new Track(audioEffect, context);
        tracks[trackName] = track;
        track.FadeIn(fadeTime);
    }

    /// <summary>
    /// Returns the named music track, or null if there is none or its audio source is back in the pool.
    /// </summary>
    private static Track? FindTrack(string trackName) =>
        tracks.GetValueOrDefault(trackName) is { Context.IsActive: true } track ? track : null;
}
