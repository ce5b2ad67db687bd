using Engine;

namespace Framework;

/// <summary>
/// The asset from which a run can begin: the start scene and the persistent objects of a new one, or a premade save.
/// </summary>
public sealed class TemplateSave : Asset
{
    /// <summary>The name of the template from which every new run starts.</summary>
    public const string NewGameName = "save_NewGame";

    /// <summary>The label of the templates that the developers' tools offer.</summary>
    public const string DebugSavesLabel = "DebugSaves";

    public string label = "";
    public SceneName startScene = SceneLoader.MAP_SCENE;
    public Saveable[] objects = [];

    /// <summary>The name of a file in <c>content/saves</c> that takes the place of scene and objects.</summary>
    public string gameSave = "";

    public bool HasSave => gameSave != "" || objects.Length > 0;

    /// <summary>Returns the templates that the developers' tools offer, in load order.</summary>
    public static IReadOnlyList<TemplateSave> GetDebugSaves() =>
        [.. CMSManager.GetAtomsOfType<TemplateSave>().Where(static template => template.label == DebugSavesLabel)];

    /// <summary>Returns a new save document made from the template, ready to be loaded.</summary>
    public GameSave Init() => gameSave == ""
        ? new GameSave { startScene = startScene.Address }.WithObjects(objects)
        : PremadeSave.Read(gameSave);
}
