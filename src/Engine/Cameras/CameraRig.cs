using System.Numerics;

namespace Engine;

/// <summary>
/// A place to look from. Its object glides after whatever the rig follows, whether the picture is seen or not; of all rigs
/// the <see cref="CameraDirector"/> shows the one with the highest priority.
/// </summary>
public sealed class CameraRig : Component
{
    static readonly List<CameraRig> running = [];

    public int Priority;
    public float FieldOfView = 40;              // degrees from the top of the picture to its bottom
    public float FocusDistance = 10;                    // metres to what the picture is about

    /// <summary>The object whose place the rig takes up; the rig looks where it looked before.</summary>
    public SceneObject? Follow;

    /// <summary>Seconds until all but a hundredth of the way is made; 0 jumps.</summary>
    public float Damping = 1.5f;

    /// <summary>Things to keep in the picture: the rig moves to where it sees them all, without turning.</summary>
    public IReadOnlyList<SceneObject> Group { get; set; } = [];

    /// <summary>How much of the picture the group fills, in whichever direction it fills more.</summary>
    public float GroupViewportSize = 0.8f;

    /// <summary>Where in the picture the middle of the group lies, from 0, 0 at the lower left to 1, 1.</summary>
    public Vector2 GroupViewportPosition = new(0.5f, 0.5f);

    /// <summary>The one to show: among equals the one that was switched on first.</summary>
    internal static CameraRig? HighestPriority
    {
        get
        {
            CameraRig? leading = null;
            foreach (var rig in running)
                if (leading is null || rig.Priority > leading.Priority) leading = rig;
            return leading;
        }
    }

    internal static void MoveAll()
    {
        foreach (var rig in running) rig.Move();
    }

    protected override void OnEnabled() => running.Add(this);
    protected override void OnDisabled() => running.Remove(this);

    void Move()
    {
        if (Group.Count == 0 && !Follow.Exists()) return;
        var goal = Group.Count > 0 ? Frame() : Follow!.Position;
        Object.Position = Vector3.Lerp(goal, Object.Position, Damping <= 0 ? 0 : MathF.Pow(0.01f, Clock.UnscaledDelta / Damping));
    }

    /// <summary>The place from which the group has its size and its place in the picture.</summary>
    Vector3 Frame()
    {
        var toWorld = Object.Rotation;
        var box = Bounds.Empty;                  // around the group, as the rig sees it
        foreach (var member in Group)
            if (member.Exists()) box = box.Including(Vector3.Transform(member.Position, Quaternion.Inverse(toWorld)));
        if (box.IsEmpty) return Object.Position;

        var lens = new Vector2(Window.Size.X / Window.Size.Y, 1) * MathF.Tan(FieldOfView * MathF.PI / 360);        // half a picture, one metre away
        var needed = new Vector2(box.Size.X, box.Size.Y) / 2 / (lens * GroupViewportSize);
        float distance = MathF.Max(needed.X, needed.Y) + box.Size.Z / 2;                    // the front of the box has to fit in
        var aside = (GroupViewportPosition * 2 - Vector2.One) * lens * distance;
        return Vector3.Transform(box.Centre - new Vector3(aside, distance), toWorld);
    }
}
