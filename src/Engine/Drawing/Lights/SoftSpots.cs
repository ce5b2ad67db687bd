using System.Numerics;

namespace Engine;

/// <summary>The soft shadows of an object, as seen from there.</summary>
public sealed class SoftSpots(IEnumerable<SoftSpot> spots) : Component
{
    internal static readonly List<SoftSpots> All = [];

    /// <summary>See <see cref="Renderer.Moves"/>.</summary>
    public bool Moves;

    internal SoftSpot[] Items { get; } = [.. spots];

    /// <summary>The box around them in the world.</summary>
    public Bounds Bounds
    {
        get
        {
            var all = Bounds.None;
            foreach (var spot in Items)
            {
                float reach = MathF.Max(spot.Radius.X, spot.Radius.Y);
                var half = new Vector3(reach, 0.02f, reach);
                all = all.With(new Bounds(spot.Position - half, spot.Position + half));
            }
            return all.Transform(Object.ToWorld);
        }
    }

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);
}
