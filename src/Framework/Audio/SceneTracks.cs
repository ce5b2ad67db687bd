namespace Framework;

/// <summary>
/// Plays what the scenes themselves put on the tracks: music, ambience and weather. A gameplay effect can take a track
/// over; the scene's own sound comes back when it ends.
/// </summary>
public static class SceneTracks
{
    static readonly Dictionary<string, AudioEffect> sounds = [];
    static readonly Dictionary<string, ITrackPlayer> guests = [];

    /// <summary>Crossfades a track to a scene's sound, which waits if a gameplay effect has taken the track over.</summary>
    public static void Play(string track, AudioEffect sound)
    {
        sounds[track] = sound;
        if (!guests.ContainsKey(track)) GetPlayer(track, sound).PlayTrack(ITrackPlayer.FADE_TIME);
    }

    /// <summary>Fades out what a scene has put on a track.</summary>
    public static void Stop(string track)
    {
        if (sounds.Remove(track, out var sound) && !guests.ContainsKey(track)) GetPlayer(track, sound).StopTrack();
    }

    /// <summary>Returns whether a scene has put this sound, and no other since then, on a track.</summary>
    public static bool Has(string track, string effect) => sounds.GetValueOrDefault(track)?.name == effect;

    /// <summary>Lets the sound of a scene or a gameplay effect come back on a track that has become silent.</summary>
    internal static void EndSilence(string track)
    {
        if (ITrackPlayer.IsPlaying(track)) return;

        if (guests.TryGetValue(track, out var guest)) guest.PlayTrack(ITrackPlayer.FADE_TIME);
        else if (sounds.TryGetValue(track, out var sound)) Play(track, sound);
    }

    /// <summary>Crossfades a track to the sound of a gameplay effect, in place of the scene's.</summary>
    internal static void TakeOver(ITrackPlayer guest)
    {
        guests[guest.trackName] = guest;
        guest.PlayTrack(ITrackPlayer.FADE_TIME);
    }

    /// <summary>Ends the sound of a gameplay effect, and lets the scene's come back.</summary>
    internal static void GiveBack(ITrackPlayer guest)
    {
        string track = guest.trackName;
        bool isLatest = guests.GetValueOrDefault(track) == guest;
        if (isLatest) guests.Remove(track);

        if (isLatest && sounds.TryGetValue(track, out var sound)) Play(track, sound);
        else guest.StopTrack();
    }

    static ITrackPlayer GetPlayer(string track, AudioEffect sound) => new TrackPlayerInstance(track, sound);
}
