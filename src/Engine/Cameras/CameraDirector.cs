using System.Numerics;

namespace Engine;

/// <summary>
/// Moves the camera on its object: it shows the picture of the leading <see cref="CameraRig"/>, and when another one takes
/// the lead, passes over to that in the way that was set last. Keeps real time, so that it also works while the game is paused.
/// </summary>
public sealed class CameraDirector : Component
{
    static readonly List<CameraDirector> running = [];

    Camera camera = null!;
    (CameraBlendStyle Style, float Seconds) next = (CameraBlendStyle.EaseInOut, 1);
    Ease ease = Easing.Linear;
    float blendTime, elapsed;
    CameraRig? leaving;
    Shot from, shown;

    /// <summary>The rig whose picture is shown, or is coming.</summary>
    public CameraRig? Rig { get; private set; }

    public bool IsBlending => elapsed < blendTime;

    /// <summary>For the next change of rig, and those after it. A cut takes no time, whatever is said.</summary>
    public void SetBlend(CameraBlendStyle style, float seconds) => next = (style, seconds);

    protected override void OnCreated() => camera = Object.Get<Camera>() ?? throw new InvalidOperationException($"{this} has no camera");
    protected override void OnEnabled() => running.Add(this);
    protected override void OnDisabled() => running.Remove(this);

    internal static void MoveAll()
    {
        CameraRig.MoveAll();
        foreach (var director in running) director.Move();
    }

    void Move()
    {
        if (CameraRig.HighestPriority is not { } leading) return;
        if (leading != Rig) ChangeTo(leading);
        elapsed += Clock.UnscaledDelta;
        if (leaving.Exists() && leaving.IsRunning) from = Shot.Of(leaving);
        shown = IsBlending ? Shot.Between(from, Shot.Of(leading), ease(elapsed / blendTime)) : Shot.Of(leading);
        (camera.Object.Position, camera.Object.Rotation, camera.FieldOfView, camera.FocusDistance) = shown;
    }

    /// <summary>Half-way to another rig, the picture that is seen now is the best beginning; otherwise the old rig goes on moving.</summary>
    void ChangeTo(CameraRig rig)
    {
        (from, leaving) = (shown, IsBlending ? null : Rig);
        blendTime = Rig is null || next.Style is CameraBlendStyle.Cut ? 0 : next.Seconds;
        elapsed = 0;
        ease = next.Style switch
        {
            CameraBlendStyle.Linear => Easing.Linear,
            CameraBlendStyle.EaseIn => Easing.InQuad,
            CameraBlendStyle.EaseOut => Easing.OutQuad,
            CameraBlendStyle.HardIn => Easing.InCubic,
            CameraBlendStyle.HardOut => Easing.OutCubic,
            _ => Easing.InOutQuad,
        };
        Rig = rig;
    }

    readonly record struct Shot(Vector3 Position, Quaternion Rotation, float FieldOfView, float Focus)
    {
        public static Shot Of(CameraRig rig) => new(rig.Object.Position, rig.Object.Rotation, rig.FieldOfView, rig.FocusDistance);

        public static Shot Between(Shot a, Shot b, float share) => new(
            Vector3.Lerp(a.Position, b.Position, share),
            Quaternion.Slerp(a.Rotation, b.Rotation, share),
            float.Lerp(a.FieldOfView, b.FieldOfView, share),
            float.Lerp(a.Focus, b.Focus, share));
    }
}
