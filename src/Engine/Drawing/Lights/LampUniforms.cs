using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Tells shaders about the lamps that burn nearest to what a camera looks at.</summary>
static class LampUniforms
{
    const int Most = 16;

    static readonly (float Distance, Lamp Lamp, Matrix4x4 Place)[] nearest = new (float, Lamp, Matrix4x4)[Most];
    static readonly Vector4[] places = new Vector4[Most], colours = new Vector4[Most], facings = new Vector4[Most];

    public static void Set(Camera camera)
    {
        var values = ShaderValues.Global;
        float night = values.GetFloat("_NightFactor");
        int count = Find(camera, night);
        for (int i = 0; i < count; i++)
        {
            var (_, lamp, place) = nearest[i];
            places[i] = new(Vector3.Transform(lamp.Position, place), 1 / (lamp.Range * place.Size));
            colours[i] = new(PaintPalette.Get(lamp.Paint) * lamp.IntensityAt(night), 1);
            facings[i] = lamp.Facing == default ? Vector4.UnitW : new(Vector3.Normalize(Vector3.TransformNormal(lamp.Facing, place)), 0.3f);
        }
        values.Set("_LampCount", count);
        values.Set("_LampPlaces", MemoryMarshal.Cast<Vector4, float>(places));
        values.Set("_LampColors", MemoryMarshal.Cast<Vector4, float>(colours));
        values.Set("_LampFacings", MemoryMarshal.Cast<Vector4, float>(facings));
    }

    static int Find(Camera camera, float night)
    {
        int count = 0;
        foreach (var group in LampGroup.All)
        {
            if (!camera.IncludesLayerOf(group.Object)) continue;
            var place = group.Object.LocalToWorld;
            foreach (var lamp in group.Items)
            {
                if (lamp.Range <= 0 || lamp.IntensityAt(night) <= 0) continue;
                float distance = Vector3.Distance(Vector3.Transform(lamp.Position, place), camera.FocusPoint);
                int rank = count;
                while (rank > 0 && nearest[rank - 1].Distance > distance) rank--;
                if (rank == Most) continue;
                count = Math.Min(count + 1, Most);
                Array.Copy(nearest, rank, nearest, rank + 1, count - rank - 1);
                nearest[rank] = (distance, lamp, place);
            }
        }
        return count;
    }
}
