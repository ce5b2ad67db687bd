using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// A component of the small wagon on the map, which hops like a playing piece to the open place that the player is
/// looking at. It stands at the map's marker that is named after the place's scene, followed by "-wagon".
/// </summary>
public sealed class MapWagon(string mapModel) : Component
{
    const float HopSeconds = 0.35f;
    const float HopHeight = 0.5f;           // in metres of the map

    Tween? hop;

    protected override void OnEnabled()
    {
        MapUIManager.OnPlaceShown += HopTo;
        if (LocationButtonWorldManager.DefaultPlace is not { } place) return;

        var pitch = GetPitch(place);
        Object.LocalPosition = pitch.Position;
        Object.LocalRotation = pitch.Rotation;
    }

    protected override void OnDisabled() => MapUIManager.OnPlaceShown -= HopTo;

    Marker GetPitch(LocationTemplate place) => ModelLibrary.Recipes.GetMarker(mapModel, $"{place.scene}-wagon");

    void HopTo(LocationTemplate place)
    {
        var from = new Marker(Object.LocalPosition, Object.LocalRotation);
        var to = GetPitch(place);
        if (place.IsLocked || from.Position == to.Position) return;

        UISounds.Play("sound_MapHop");
        hop?.Stop();
        hop = Tween.Run(this, UIMotion.IsReduced ? 0 : HopSeconds, Move, Easing.InOutQuad);

        void Move(float progress)
        {
            float height = HopHeight * 4 * progress * (1 - progress);
            Object.LocalPosition = Vector3.Lerp(from.Position, to.Position, progress) + Vector3.UnitY * height;
            Object.LocalRotation = Quaternion.Slerp(from.Rotation, to.Rotation, progress);
        }
    }
}
