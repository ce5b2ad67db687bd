using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Disables a prop's colliders while an advice button lies in the same line of sight, so that the prop does not
/// catch the taps that are meant for the button.
/// </summary>
public sealed class WeatherVaneColliderDisabler : Component
{
    public const string BUBBLE_NAME = "Recommendation Button";

    static readonly List<RayHit> hitInfos = [];

    public Collider[] collider = [];

    /// <summary>The layers in which to look for an advice button, one bit for each.</summary>
    public uint layerMask;

    protected override void OnUpdate()
    {
        if (MainCamera.transform is not { } eye || eye.Position == Object.Position) return;

        var lineOfSight = new Ray(eye.Position, Vector3.Normalize(Object.Position - eye.Position));
        CollisionWorld.RaycastAll(lineOfSight, hitInfos, layers: layerMask);

        bool hidesButton = hitInfos.Exists(static hit => hit.Collider.Object.Name.Contains(BUBBLE_NAME));
        foreach (var shape in collider) shape.Enabled = !hidesButton;
    }
}
