using System.Numerics;

namespace Engine;

/// <summary>Attaches blob shadows (soft dark ellipses on the ground) to an object, in its local space.</summary>
public sealed class BlobShadowGroup(IEnumerable<BlobShadow> shadows) : Component
{
    const float HalfThickness = 0.02f;          // metres; covers the height at which the shader draws the shadows

    internal static readonly List<BlobShadowGroup> All = [];

    /// <summary>Whether the blob shadows move, so that time-sliced rendering must redraw them in every frame.</summary>
    public bool IsDynamic;

    /// <summary>The world-space bounding box of all blob shadows in the group.</summary>
    public Bounds Bounds
    {
        get
        {
            var bounds = Bounds.Empty;
            var transform = Object.LocalToWorld;
            foreach (var shadow in Items)
            {
                float radius = MathF.Max(shadow.Radius.X, shadow.Radius.Y) * transform.MaxScale;
                var centre = Vector3.Transform(shadow.Position, transform);
                var halfSize = new Vector3(radius, HalfThickness, radius);
                bounds = bounds.Including(new Bounds(centre - halfSize, centre + halfSize));
            }
            return bounds;
        }
    }

    internal BlobShadow[] Items { get; } = [.. shadows];

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);
}
