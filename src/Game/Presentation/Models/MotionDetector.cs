using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Has the model of an object drawn in every frame once a component has begun to move it. At rest it is part of the
/// renderer's cache and of the wagon's mesh.
/// </summary>
sealed class MotionDetector : Component
{
    const float CheckSeconds = 0.5f;            // a model that is built anew begins at rest

    (Vector3, Quaternion, Vector3) lastPose;
    float secondsLeft;

    (Vector3, Quaternion, Vector3) Pose => (Object.LocalPosition, Object.LocalRotation, Object.LocalScale);

    protected override void OnStarted() => lastPose = Pose;

    protected override void OnLateUpdate()
    {
        secondsLeft -= Clock.UnscaledDelta;
        if (secondsLeft > 0 || Pose == lastPose) return;

        secondsLeft = CheckSeconds;
        lastPose = Pose;
        if (!TryWake(Object)) return;

        foreach (var shadows in Object.GetAll<BlobShadowGroup>()) shadows.IsDynamic = true;
        ModelBatcher.ReportChange(Object);
        MainCamera.camera?.InvalidateStaticCache();
    }

    /// <summary>Has all meshes at and below an object drawn in every frame. Returns false if they are already.</summary>
    static bool TryWake(SceneObject moving)
    {
        bool hasRested = false;
        for (int i = 0; i < moving.Components.Count; i++)
        {
            if (moving.Components[i] is not MeshRenderer { IsDynamic: false } renderer) continue;

            renderer.IsDynamic = true;
            hasRested = true;
        }
        for (int i = 0; i < moving.Children.Count; i++) hasRested |= TryWake(moving.Children[i]);
        return hasRested;
    }
}
