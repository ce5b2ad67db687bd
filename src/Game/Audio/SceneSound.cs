using Engine;

namespace Game;

/// <summary>
/// What a scene sounds like: its music, and perhaps the place around it. Music crosses over into that of the next scene; one that
/// both have in common just goes on.
/// </summary>
public sealed class SceneSound(string music, string? ambience = null) : Component
{
    const string MusicTrack = "Music", AmbienceTrack = "Ambience";

    protected override void OnStarted()
    {
        Play(MusicTrack, music);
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
