using Engine;

namespace Framework;

/// <summary>A component with which a developer checks by hand whether an audio source is playing.</summary>
public sealed class AudioSourceHelper : Component, IContentComponent
{
    public required Voice source;

    /// <summary>Writes to the log whether the audio source is playing.</summary>
    public void IsPlaying() => Log.Message($"{source.IsPlaying}");
}
