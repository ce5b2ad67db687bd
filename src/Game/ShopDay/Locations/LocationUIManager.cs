using Engine;

namespace Game;

/// <summary>The UI over a location's scene: a button back to the map and one that opens the escape menu.</summary>
public sealed class LocationUIManager : LocalUIManager
{
    public LocationUIManager() : base("Location")
    {
        Add(WorldLayer);
        Add(new TextButton(Text.Key("Stocking_To_Map"))
        {
            Icon = "back", Anchor = Anchors.TopLeft, Offset = new(72, -46),
            OnSubmit = static () => SceneLoader.LoadScene(SceneLoader.MAP_SCENE),
        });
        Add(new EscapeButton { Anchor = Anchors.TopRight, Offset = new(-72, -46) });
    }

    /// <summary>The layer behind the HUD for UI that follows things in the world, such as sale bubbles.</summary>
    public UIObject WorldLayer { get; } = new("WorldLayer") { Anchor = Anchors.Fill };
}
