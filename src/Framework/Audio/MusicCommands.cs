using Engine;

namespace Framework;

/// <summary>
/// Dialogue commands about the music on named tracks. Fades are in seconds. If a dialogue leaves a track of the scene
/// silent, the scene's own sound comes back at its end.
/// </summary>
public static class MusicCommands
{
    static readonly HashSet<string> silencedTracks = [];

    /// <summary>Crossfades a track to a piece of music, which then loops.</summary>
    [DialogueCommand]
    public static void PlayAudioTrack(
        string trackId, [NameOf<AudioEffect>] string audioEffectResourcePath, float fadeTime)
    {
        if (!CMSManager.TryFindOrWarn<AudioEffect>("sound", audioEffectResourcePath, out var music)) return;

        ITrackPlayer track = new TrackPlayerInstance(trackId, music);
        track.PlayTrack(fadeTime);
    }

    [DialogueCommand]
    public static void StopAudioTrack(string trackId, float fadeTime)
    {
        silencedTracks.Add(trackId);
        ITrackPlayer.StopTrack(trackId, fadeTime);
    }

    [DialogueCommand]
    public static void PauseAudioTrack(string trackId, float fadeTime)
    {
        silencedTracks.Add(trackId);
        ITrackPlayer.PauseTrack(trackId, fadeTime);
    }

    [DialogueCommand]
    public static void ResumeAudioTrack(string trackId, float fadeTime) => ITrackPlayer.ResumeTrack(trackId, fadeTime);

    /// <summary>Ends the silence that a dialogue has left on tracks of the scene.</summary>
    public static void EndSilence()
    {
        foreach (string track in silencedTracks) SceneTracks.EndSilence(track);
        silencedTracks.Clear();
    }
}
