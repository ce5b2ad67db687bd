using Engine;

namespace Game;

/// <summary>What lies over a place while the shop is there.</summary>
public sealed class LocationUIManager : LocalUIManager
{
    public LocationUIManager() : base("Location")
    {
        Add(new TextButton(Text.Key("Stocking_To_Map")) { Icon = "back", Anchor = Anchors.TopLeft, Offset = new(72, -46), OnSubmit = static () => SceneLoader.LoadScene(SceneLoader.MAP_SCENE) });
        Add(new EscapeButton { Anchor = Anchors.TopRight, Offset = new(-72, -46) });
    }
}
