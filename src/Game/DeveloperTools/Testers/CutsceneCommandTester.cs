using Engine;

namespace Game;

/// <summary>Plays cutscene timelines as a dialogue would, when a developer asks.</summary>
public sealed class CutsceneCommandTester : Component, IContentComponent
{
    /// <summary>Plays a timeline asset on the first layer of the scene.</summary>
    public static void PlayTimeline(string path) => CutsceneDialogueCommands.PlayTimeline(path, layer: 0);
}
