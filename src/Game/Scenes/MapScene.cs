using Engine;

namespace Game;

/// <summary>All places that the shop can go to. What changes here is saved when the player leaves.</summary>
sealed class MapScene : Canvas
{
    public MapScene() : base("Map")
    {
        Add(new SaveCaller());
        Add(new SceneSound("music_Map"));
        Add(new TextButton("Menu_To_Menu") { Anchor = Anchors.TopRight, OnSubmit = GameInitializerManaged.SaveAndReset });
    }
}
