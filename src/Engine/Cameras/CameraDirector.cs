using System.Numerics;

namespace Engine;

/// <summary>
/// Drives the camera on its object from the <see cref="CameraRig"/> with the highest priority, and blends when another
/// rig takes over. Uses unscaled time, so blends go on while the game is paused.
/// </summary>
public sealed class CameraDirector : Component
{
    static readonly List<CameraDirector> active = [];

    Camera camera = null!;
    (CameraBlendStyle Style, float Seconds) nextBlend = (CameraBlendStyle.EaseInOut, 1);
    Ease ease = Easing.Linear;
    float blendDuration, blendElapsed;          // seconds
    CameraRig? previousRig;
    CameraState blendStart, current;

    /// <summary>The camera rig (virtual camera) that the real camera follows, or is blending to.</summary>
    public CameraRig? Rig { get; private set; }

    public bool IsBlending => blendElapsed < blendDuration;

    /// <summary>Sets the easing and duration of all future blends between camera rigs. A cut is instant.</summary>
    public void SetBlend(CameraBlendStyle style, float seconds) => nextBlend = (style, seconds);

    protected override void OnCreated() =>
        camera = Object.Get<Camera>() ?? throw new InvalidOperationException($"{this} has no camera");

    protected override void OnEnabled() => active.Add(this);
    protected override void OnDisabled() => active.Remove(this);

    /// <summary>Moves all camera rigs, and then the cameras that follow them. Called once per frame.</summary>
    internal static void MoveAll()
    {
        CameraRig.MoveAll();
        foreach (var director in active) director.Move();
    }

    static Ease GetEase(CameraBlendStyle style) => style switch
    {
        CameraBlendStyle.Linear => Easing.Linear,
        CameraBlendStyle.EaseIn => Easing.InQuad,
        CameraBlendStyle.EaseOut => Easing.OutQuad,
        CameraBlendStyle.HardIn => Easing.InCubic,
        CameraBlendStyle.HardOut => Easing.OutCubic,
        _ => Easing.InOutQuad,
    };

    void Move()
    {
        if (CameraRig.HighestPriority is not { } rig) return;
        if (rig != Rig) BeginBlend(rig);

        blendElapsed += Clock.UnscaledDelta;
        if (previousRig.Exists() && previousRig.IsRunning) blendStart = CameraState.FromRig(previousRig);

        var target = CameraState.FromRig(rig);
        current = IsBlending ? CameraState.Lerp(blendStart, target, ease(blendElapsed / blendDuration)) : target;
        camera.Object.Position = current.Position;
        camera.Object.Rotation = current.Rotation;
        camera.FieldOfView = current.FieldOfView;
        camera.FocusDistance = current.FocusDistance;
    }

    void BeginBlend(CameraRig rig)
    {
        // An interrupted blend starts from where the camera is now. Otherwise the start keeps following the old rig.
        blendStart = current;
        previousRig = IsBlending ? null : Rig;

        bool isCut = Rig is null || nextBlend.Style is CameraBlendStyle.Cut;
        blendDuration = isCut ? 0 : nextBlend.Seconds;
        blendElapsed = 0;
        ease = GetEase(nextBlend.Style);
        Rig = rig;
    }

    /// <summary>The pose and lens settings that a blend between camera rigs interpolates.</summary>
    readonly record struct CameraState(Vector3 Position, Quaternion Rotation, float FieldOfView, float FocusDistance)
    {
        public static CameraState FromRig(CameraRig rig) =>
            new(rig.Object.Position, rig.Object.Rotation, rig.FieldOfView, rig.FocusDistance);

        public static CameraState Lerp(CameraState from, CameraState to, float t) => new(
            Vector3.Lerp(from.Position, to.Position, t),
            Quaternion.Slerp(from.Rotation, to.Rotation, t),
            float.Lerp(from.FieldOfView, to.FieldOfView, t),
            float.Lerp(from.FocusDistance, to.FocusDistance, t));
    }
}
