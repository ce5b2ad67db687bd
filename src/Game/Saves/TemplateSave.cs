using Engine;

namespace Game;

/// <summary>The asset that holds the start scene and the persistent objects with which a new run begins.</summary>
public sealed class TemplateSave : Asset
{
    /// <summary>The name of the template from which every new run starts.</summary>
    public const string NewGameName = "save_NewGame";

    public string startScene = SceneLoader.MAP_SCENE;
    public Saveable[] objects = [];

    /// <summary>Returns a new save document made from the template, ready to be loaded.</summary>
    public GameSave Init() => new GameSave { startScene = startScene }.WithObjects(objects);
}
