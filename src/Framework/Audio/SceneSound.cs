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

    /// <summary>Music that goes on in this scene in place of its own, if it was that of the scene before.</summary>
    public string? KeptMusic { get; init; }

    /// <summary>Crossfades to other music, given by the name of its <see cref="AudioEffect"/> asset.</summary>
    public static void PlayMusic(string effect) => SceneTracks.Play(MusicTrack, CMSManager.Get<AudioEffect>(effect));

    protected override void OnStarted()
    {
        PlayMusic(KeptMusic is { } kept && SceneTracks.Has(MusicTrack, kept) ? kept : music);
        if (ambience is not null) SceneTracks.Play(AmbienceTrack, CMSManager.Get<AudioEffect>(ambience));
    }

    protected override void OnDestroyed()
    {
        if (ambience is not null) SceneTracks.Stop(AmbienceTrack);
    }
}
