using Engine;

namespace Game;

/// <summary>
/// Plays music under a name. A name plays one thing at a time: what comes next fades in while the last one fades out. Music goes
/// on when the scene changes, until somebody stops its name.
/// </summary>
public interface ITrackPlayer
{
    const float FADE_TIME = 3;

    private static readonly Dictionary<string, Track> tracks = [];

    string trackName { get; }
    AudioEffect? audioEffect { get; }

    private bool IsSetupCorrectly => audioEffect is not null && trackName != "";

    void PlayTrack(float fadeTime)
    {
        if (!IsSetupCorrectly) return;
        var track = Find(trackName);
        if (track is null || track.AudioEffect != audioEffect) Replace(track, fadeTime);
        else if (!track.IsPlaying) ResumeTrack(trackName, FADE_TIME);
    }

    void StopTrack()
    {
        if (!IsSetupCorrectly) return;
        if (Find(trackName) is not { } track) Log.Warning($"TrackPlayer tried to stop {trackName}, which is not active.");
        else if (track.AudioEffect != audioEffect) Log.Warning("This TrackPlayer tried to stop a track, while it was not playing on that track.");
        else StopTrack(trackName, FADE_TIME);
    }

    void PauseTrack()
    {
        if (IsSetupCorrectly) PauseTrack(trackName, fadeTime: 0);
    }

    void ResumeTrack()
    {
        if (IsSetupCorrectly) ResumeTrack(trackName, FADE_TIME);
    }

    static void StopTrack(string trackName, float fadeTime)
    {
        if (Find(trackName) is not { } track) Log.Warning("This TrackPlayer tried to stop a track that does not exits.");
        else AudioEffect.FadeOutAndStop(track.Context, fadeTime);
        tracks.Remove(trackName);
    }

    static void PauseTrack(string trackName, float fadeTime)
    {
        if (Find(trackName) is not { } track) Log.Warning($"TrackPlayer tried to pause {trackName}, which is not active.");
        else track.FadeOutAndPause(fadeTime);
    }

    static void ResumeTrack(string trackName, float fadeTime)
    {
        if (Find(trackName) is not { } track) Log.Warning($"TrackPlayer tried to resume {trackName}, which is not active.");
        else track.FadeIn(fadeTime);
    }

    private void Replace(Track? last, float fadeTime)
    {
        if (last is not null) AudioEffect.FadeOutAndStop(last.Context, fadeTime);
        tracks.Remove(trackName);
        var context = audioEffect!.PlayLooping();
        if (!context.IsActive) return;
        tracks[trackName] = new(audioEffect, context);
        tracks[trackName].FadeIn(fadeTime);
    }

    /// <summary>Nothing if its voice has been given back: by now that may play something else.</summary>
    private static Track? Find(string trackName) => tracks.GetValueOrDefault(trackName) is { Context.IsActive: true } track ? track : null;
}
