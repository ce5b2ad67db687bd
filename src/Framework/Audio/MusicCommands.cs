using Engine;

namespace Framework;

/// <summary>Dialogue commands about the music on named tracks. Fades are in seconds.</summary>
public static class MusicCommands
{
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
    public static void StopAudioTrack(string trackId, float fadeTime) => ITrackPlayer.StopTrack(trackId, fadeTime);

    [DialogueCommand]
    public static void PauseAudioTrack(string trackId, float fadeTime) => ITrackPlayer.PauseTrack(trackId, fadeTime);

    [DialogueCommand]
    public static void ResumeAudioTrack(string trackId, float fadeTime) => ITrackPlayer.ResumeTrack(trackId, fadeTime);
}
