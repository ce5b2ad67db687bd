using System.Numerics;

namespace Engine;

/// <summary>The soft shadows of an object, as seen from there.</summary>
public sealed class BlobShadowGroup(IEnumerable<BlobShadow> spots) : Component
{
    internal static readonly List<BlobShadowGroup> All = [];

    /// <summary>See <see cref="Renderer.IsDynamic"/>.</summary>
    public bool IsDynamic;

    internal BlobShadow[] Items { get; } = [.. spots];

    /// <summary>The box around them in the world.</summary>
    public Bounds Bounds
    {
        get
        {
            var (all, place) = (Bounds.Empty, Object.LocalToWorld);
            foreach (var spot in Items)
            {
                float reach = MathF.Max(spot.Radius.X, spot.Radius.Y) * place.Size;
                Vector3 middle = Vector3.Transform(spot.Position, place), half = new(reach, 0.02f, reach);
                all = all.Including(new Bounds(middle - half, middle + half));
            }
            return all;
        }
    }

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);
}
