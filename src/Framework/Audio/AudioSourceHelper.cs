using Engine;

namespace Framework;

/// <summary>A component with which a developer checks by hand whether an audio source is playing.</summary>
public sealed class AudioSourceHelper : Component
{
    /// <summary>The audio source to check; by default that of the component's object.</summary>
    public Voice? source;

    /// <summary>Writes to the log whether the audio source is playing.</summary>
    public void IsPlaying() => Log.Message($"{source?.IsPlaying ?? false}");

    protected override void OnCreated() => source ??= Object.Get<Voice>();
}
