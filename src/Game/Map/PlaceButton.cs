using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A button on the map that names a place and loads its scene. It is disabled if the place has no scene.
/// </summary>
public sealed class PlaceButton : TextButton
{
    public PlaceButton(string name, string icon, Vector3 worldPosition) : base(Text.Key($"location_{name}_Title"), name)
    {
        Icon = $"place-{icon}";
        WorldPosition = worldPosition;
        Pivot = new(0.5f, 1);
        Interactable = GameScenes.Addresses.Contains(name);
        OnSubmit = () => SceneLoader.LoadScene(name);
    }

    /// <summary>The point on the 3D map at which the middle of the button's top edge is drawn.</summary>
    public Vector3 WorldPosition { get; }
}
