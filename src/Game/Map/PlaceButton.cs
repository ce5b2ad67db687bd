using System.Numerics;
using Engine;

namespace Game;

/// <summary>The name of a place, lying on the map in front of its buildings.</summary>
public sealed class PlaceButton : TextButton
{
    /// <param name="place">Where the middle of its upper edge lies, in the world.</param>
    public PlaceButton(string name, string icon, Vector3 place) : base(Text.Key($"location_{name}_Title"), name) =>
        (Icon, WorldPosition, Pivot, Interactable, OnSubmit) =
            ($"place-{icon}", place, new(0.5f, 1), GameScenes.Addresses.Contains(name), () => SceneLoader.LoadScene(name));

    public Vector3 WorldPosition { get; }
}
