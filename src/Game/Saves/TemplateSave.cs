using Engine;

namespace Game;

/// <summary>What a new run begins with.</summary>
public sealed class TemplateSave : Asset
{
    public string startScene = SceneLoader.MAP_SCENE;
    public Saveable[] objects = [];

    public GameSave Init() => new GameSave { startScene = startScene }.WithObjects(objects);
}
