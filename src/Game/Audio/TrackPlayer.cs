using Engine;

namespace Game;

/// <summary>Music that a scene starts and stops.</summary>
public sealed class TrackPlayer : Component, ITrackPlayer
{
    public required AudioEffect? audioEffect { get; init; }
    public required string trackName { get; init; }

    public void Play() => ((ITrackPlayer)this).PlayTrack(ITrackPlayer.FADE_TIME);
    public void Stop() => ((ITrackPlayer)this).StopTrack();
    public void Pause() => ((ITrackPlayer)this).PauseTrack();
    public void Resume() => ((ITrackPlayer)this).ResumeTrack();
}

/// <summary>For music that is started once, on the way.</summary>
public sealed record TrackPlayerInstance(string trackName, AudioEffect? audioEffect) : ITrackPlayer;

/// <summary>The name of a track, for content to agree on.</summary>
public sealed class MusicTrackName : Asset
{
    public string trackName = "";
}
