using Engine;

namespace Game;

/// <summary>Glides the camera of the furnishing scene between the two sides of the wagon.</summary>
public sealed class SideView(CameraRig inside, CameraRig outside) : Component
{
    public const float GlideSeconds = 0.4f;

    protected override void OnEnabled()
    {
        IndoorOutdoorMask.indoorOutdoorMaskChanged += Show;
        Show(IndoorOutdoorMask.isIndoor);
    }

    protected override void OnDisabled() => IndoorOutdoorMask.indoorOutdoorMaskChanged -= Show;

    void Show(bool isIndoor)
    {
        inside.Priority = isIndoor ? 1 : 0;
        outside.Priority = isIndoor ? 0 : 1;
    }
}
