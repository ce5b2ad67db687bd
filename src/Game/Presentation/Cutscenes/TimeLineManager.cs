using Engine;

namespace Game;

/// <summary>
/// A component that offers a scene's timeline directors to dialogue scripts, which name them by their layer: their
/// position in the list.
/// </summary>
public sealed class TimeLineManager : Component
{
    static TimeLineManager? instance;

    public TimelineDirector[] timelineTracks = [];

    /// <summary>Returns the director of a layer in the current scene, or null if there is none.</summary>
    public static TimelineDirector? GetTrackDirector(int index)
    {
        if (instance is not { timelineTracks: var tracks }) return null;
        if (index >= 0 && index < tracks.Length) return tracks[index];

        Log.Warning($"Track index {index} exceeds track count!");
        return null;
    }

    protected override void OnStarted() => instance = this;

    protected override void OnDestroyed()
    {
        if (instance == this) instance = null;
    }
}
