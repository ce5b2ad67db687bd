using Engine;

namespace Framework;

/// <summary>
/// Dialogue commands about the music on named tracks. Fades are in seconds. The end of the dialogue undoes what they
/// have done to a scene's own tracks.
/// </summary>
public static class MusicCommands
{
    static readonly HashSet<string> changedTracks = [];

    /// <summary>Crossfades a track to a piece of music, which then loops.</summary>
    [DialogueCommand]
    public static void PlayAudioTrack(
        string trackId, [NameOf<AudioEffect>] string audioEffectResourcePath, float fadeTime)
    {
        if (!CMSManager.TryFindOrWarn<AudioEffect>("sound", audioEffectResourcePath, out var music)) return;

        changedTracks.Add(trackId);
        ITrackPlayer track = new TrackPlayerInstance(trackId, music);
        track.PlayTrack(fadeTime);
    }

    [DialogueCommand]
    public static void StopAudioTrack(string trackId, float fadeTime)
    {
        changedTracks.Add(trackId);
        ITrackPlayer.StopTrack(trackId, fadeTime);
    }

    [DialogueCommand]
    public static void PauseAudioTrack(string trackId, float fadeTime)
    {
        changedTracks.Add(trackId);
        ITrackPlayer.PauseTrack(trackId, fadeTime);
    }

    [DialogueCommand]
    public static void ResumeAudioTrack(string trackId, float fadeTime) => ITrackPlayer.ResumeTrack(trackId, fadeTime);

    /// <summary>Lets the scene's own music and ambience come back where a dialogue has paused or replaced them.</summary>
    public static void RestoreTracks()
    {
        foreach (string track in changedTracks) SceneTracks.Restore(track);
        changedTracks.Clear();
    }
}
