using Engine;

namespace Framework;

/// <summary>
/// The component of the one object that hears all spatial sound. It follows the main camera, and stays where the last
/// one was while a scene changes, so that sounds from the old scene do not jump.
/// </summary>
public sealed class AudioListenerController : Component
{
    public static AudioListenerController? Instance { get; private set; }

    protected override void OnCreated()
    {
        if (Instance.Exists())
        {
            Object.Destroy();
            return;
        }

        Instance = this;
        Mixer.Listener = Object;
        Frame.OnCamerasMoved += FollowCamera;
    }

    protected override void OnDestroyed() => Frame.OnCamerasMoved -= FollowCamera;

    void FollowCamera()
    {
        if (MainCamera.transform is not { } camera) return;

        Object.Position = camera.Position;
        Object.Rotation = camera.Rotation;
    }
}
