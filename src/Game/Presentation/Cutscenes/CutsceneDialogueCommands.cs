using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>The commands with which dialogue scripts play cutscenes.</summary>
public static class CutsceneDialogueCommands
{
    /// <summary>Plays a timeline on a layer of the scene. The dialogue goes on at once.</summary>
    [DialogueCommand]
    public static void PlayTimeline([NameOf<Timeline>] string path, int layer) => TryPlay(path, layer);

    /// <summary>
    /// Plays a timeline on a layer of the scene, and waits for its length in game time, even if the scene has no such
    /// layer.
    /// </summary>
    [DialogueCommand]
    public static IEnumerator PlayTimelineAwaited([NameOf<Timeline>] string path, int layer)
    {
        if (TryPlay(path, layer) is { } timeline) yield return new Seconds(timeline.Duration);
    }

    static Timeline? TryPlay(string path, int layer)
    {
        if (!CMSManager.TryGetFirstByPath<Timeline>(path, out var timeline)) return null;

        TimeLineManager.GetTrackDirector(layer)?.Play(timeline);
        return timeline;
    }
}
