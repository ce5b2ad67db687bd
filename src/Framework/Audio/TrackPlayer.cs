using Engine;

namespace Framework;

/// <summary>A component with which a scene starts, stops, pauses and resumes music on a named track.</summary>
public sealed class TrackPlayer : Component, IContentComponent, ITrackPlayer
{
    public required AudioEffect _audioEffect;
    public required MusicTrackName _trackName;

    public AudioEffect? audioEffect => _audioEffect;
    public string trackName => _trackName.trackName;

    public void Play() => ((ITrackPlayer)this).PlayTrack(ITrackPlayer.FADE_TIME);
    public void Stop() => ((ITrackPlayer)this).StopTrack();
    public void Pause() => ((ITrackPlayer)this).PauseTrack();
    public void Resume() => ((ITrackPlayer)this).ResumeTrack();
}

/// <summary>Plays a piece of music on a named track from code, without needing a scene object.</summary>
public sealed record TrackPlayerInstance(string trackName, AudioEffect? audioEffect) : ITrackPlayer;

/// <summary>An asset that holds the name of a music track, so that other content can share the name.</summary>
public sealed class MusicTrackName : Asset
{
    public required string trackName;
}
