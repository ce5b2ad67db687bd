using System.Numerics;

namespace Engine;

/// <summary>The proxy shapes whose soft shadows can reach into a camera's view, as the GPU reads them.</summary>
sealed class ProxyShadowList
{
    /// <summary>The length of the list. Shapes beyond it cast no shadow.</summary>
    public const int MaxShapes = 1024;

    readonly ProxyShadowEntry[] entries = new ProxyShadowEntry[MaxShapes];

    /// <summary>The whole list. The entries after <see cref="Count"/> have a cone without a spread.</summary>
    public ReadOnlySpan<ProxyShadowEntry> Entries => entries;

    public int Count { get; private set; }

    /// <summary>Fills the list with the enabled shapes that a camera draws and whose shadows it may see.</summary>
    public void Update(Camera camera, in ProxyShadowLight light, ProxyShadowQualityFlag quality)
    {
        Count = 0;
        foreach (var shape in ProxyShadowBase.All)
        {
            if (Count == MaxShapes) break;
            if (!shape.CanShow(quality) || !camera.IncludesLayerOf(shape.Object)) continue;
            if (!shape.TryGetEntry(light, out var entry)) continue;
            if (!light.IsPoint && !IsConeInside(camera.Frustum, entry, light.Forward)) continue;

            entries[Count] = entry;
            Count++;
        }

        for (int i = Count; i < MaxShapes; i++) entries[i].ConeSpread = 0;
    }

    /// <summary>
    /// Returns whether a capped cone may intersect a frustum: whether at no plane both its ends lie outside.
    /// </summary>
    static bool IsConeInside(Frustum frustum, in ProxyShadowEntry cone, Vector3 forward)
    {
        foreach (ref readonly var plane in frustum.Planes)
        {
            // From the cone's axis to the side that reaches furthest into the frustum, per metre of length.
            var acrossAxis = plane.Normal - forward * Vector3.Dot(plane.Normal, forward);
            var toFurthestSide = forward + acrossAxis * cone.ConeSpread;
            var near = cone.ConePosition + toFurthestSide * cone.ConeStart;
            var far = cone.ConePosition + toFurthestSide * cone.ConeLength;
            if (Plane.DotCoordinate(plane, near) < 0 && Plane.DotCoordinate(plane, far) < 0) return false;
        }
        return true;
    }
}
