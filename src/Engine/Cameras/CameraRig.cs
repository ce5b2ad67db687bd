using System.Numerics;

namespace Engine;

/// <summary>
/// A virtual camera: a viewpoint that can follow an object or frame a group, with damping. All enabled rigs keep
/// moving, and the <see cref="CameraDirector"/> shows the one with the highest priority.
/// </summary>
public sealed class CameraRig : Component
{
    // Metres a second. Damping alone never arrives, and a camera must rest before its image can be cached.
    const float MinSpeed = 0.12f;

    static readonly List<CameraRig> active = [];

    public int Priority;

    /// <summary>The rig's vertical field of view in degrees.</summary>
    public float FieldOfView = 40;

    /// <summary>The distance in metres from the camera rig to its subject.</summary>
    public float FocusDistance = 10;

    /// <summary>An optional object to whose position the camera rig moves, without rotating.</summary>
    public SceneObject? Follow;

    /// <summary>The seconds in which the camera rig covers 99% of the distance to its target; 0 snaps there.</summary>
    public float Damping = 1.5f;

    /// <summary>
    /// The fraction of the viewport that the objects which the camera rig keeps in view should fill, on the axis on
    /// which they fill more.
    /// </summary>
    public float GroupViewportSize = 0.8f;

    /// <summary>A factor on that fraction for each axis, to keep the objects in an area of another shape.</summary>
    public Vector2 GroupViewportStretch = Vector2.One;

    /// <summary>
    /// Where in the viewport the camera rig puts the centre of the objects that it keeps in view, from (0, 0) at the
    /// bottom left to (1, 1).
    /// </summary>
    public Vector2 GroupViewportPosition = new(0.5f, 0.5f);

    /// <summary>
    /// Where the objects go on the axis on which they do not fill their area: -1 is its left or lower edge, 0 its
    /// centre, and 1 its right or upper edge.
    /// </summary>
    public Vector2 GroupAlignment;

    /// <summary>
    /// Objects that the camera rig keeps in view by moving, without rotating. Takes precedence over a followed object.
    /// </summary>
    public IReadOnlyList<SceneObject> Group { get; set; } = [];

    /// <summary>The enabled camera rig with the highest priority; among equals, the one enabled first.</summary>
    internal static CameraRig? HighestPriority
    {
        get
        {
            CameraRig? best = null;
            foreach (var rig in active)
            {
                if (best is null || rig.Priority > best.Priority) best = rig;
            }
            return best;
        }
    }

    internal static void MoveAll()
    {
        foreach (var rig in active) rig.Move();
    }

    protected override void OnEnabled() => active.Add(this);
    protected override void OnDisabled() => active.Remove(this);

    void Move()
    {
        if (Group.Count == 0 && !Follow.Exists()) return;

        var target = Group.Count > 0 ? GetFramingPosition() : Follow!.Position;
        float remaining = Damping <= 0 ? 0 : MathF.Pow(0.01f, Clock.UnscaledDelta / Damping);
        float distance = Vector3.Distance(target, Object.Position);
        float distanceLeft = MathF.Min(distance * remaining, distance - MinSpeed * Clock.UnscaledDelta);
        Object.Position = distanceLeft > 0 ? Vector3.Lerp(target, Object.Position, distanceLeft / distance) : target;
    }

    /// <summary>
    /// Returns the world position from which the camera rig sees its group of target objects at the wanted size and
    /// place in the viewport.
    /// </summary>
    Vector3 GetFramingPosition()
    {
        // The bounds are aligned with the rig's axes.
        var rotation = Object.Rotation;
        var inverseRotation = Quaternion.Inverse(rotation);
        var bounds = Bounds.Empty;
        for (int i = 0; i < Group.Count; i++)
        {
            var member = Group[i];
            if (member.Exists()) bounds = bounds.Including(inverseRotation.Rotate(member.Position));
        }
        if (bounds.IsEmpty) return Object.Position;

        // The front face of the bounds has to fit into the view.
        float aspect = Window.Size.X / Window.Size.Y;
        var halfViewSize = new Vector2(aspect, 1) * MathF.Tan(FieldOfView * MathF.PI / 360);
        var halfAreaSize = halfViewSize * GroupViewportSize * GroupViewportStretch;
        var distanceToFit = new Vector2(bounds.Size.X, bounds.Size.Y) / 2 / halfAreaSize;
        float frontDistance = MathF.Max(distanceToFit.X, distanceToFit.Y);
        float distance = frontDistance + bounds.Size.Z / 2;
        FocusDistance = distance;

        var slack = (new Vector2(frontDistance) - distanceToFit) * halfAreaSize;
        var offset = (GroupViewportPosition * 2 - Vector2.One) * halfViewSize * distance + GroupAlignment * slack;
        return rotation.Rotate(bounds.Centre - new Vector3(offset, distance));
    }
}
