using Engine;

namespace Framework;

/// <summary>
/// A component that starts a scene's music and optional ambience. The music crossfades from the previous scene's, or
/// keeps playing if both use the same. The ambience fades out when the scene ends.
/// </summary>
/// <param name="music">The name of an <see cref="AudioEffect"/> asset.</param>
/// <param name="ambience">The name of an <see cref="AudioEffect"/> asset, or null for none.</param>
public sealed class SceneSound(string music, string? ambience = null) : Component
{
    const string MusicTrack = "Music";
    const string AmbienceTrack = "Ambience";

    /// <summary>Crossfades to other music, given by the name of its <see cref="AudioEffect"/> asset.</summary>
    public static void PlayMusic(string effect) => Play(MusicTrack, effect);

    protected override void OnStarted()
    {
        PlayMusic(music);
        if (ambience is not null) Play(AmbienceTrack, ambience);
    }

    protected override void OnDestroyed()
    {
        if (ambience is not null) ITrackPlayer.StopTrack(AmbienceTrack, ITrackPlayer.FADE_TIME);
    }

    static void Play(string track, string effect)
    {
        ITrackPlayer player = new TrackPlayerInstance(track, CMSManager.Get<AudioEffect>(effect));
        player.PlayTrack(ITrackPlayer.FADE_TIME);
    }
}
