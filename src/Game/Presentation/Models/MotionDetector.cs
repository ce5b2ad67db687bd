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
        var resting = Object.GetAll<MeshRenderer>().FindAll(static renderer => !renderer.IsDynamic);
        if (resting.Count == 0) return;

        foreach (var renderer in resting) renderer.IsDynamic = true;
        foreach (var shadows in Object.GetAll<BlobShadowGroup>()) shadows.IsDynamic = true;
        ModelBatcher.ReportChange(Object);
        MainCamera.camera?.InvalidateStaticCache();
    }
}
