using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Picks the lit lamps (point lights) nearest to a camera's focus and passes them to the shaders.</summary>
static class LampUniforms
{
    const int MaxLamps = 16;                    // the length of the arrays in lighting.glsl
    const float RimIntensity = 0.3f;            // of a directed lamp, at right angles to its direction

    static readonly Candidate[] nearest = new Candidate[MaxLamps];
    static readonly Vector4[] positions = new Vector4[MaxLamps];
    static readonly Vector4[] colours = new Vector4[MaxLamps];
    static readonly Vector4[] directions = new Vector4[MaxLamps];
    static int count;

    public static void Set(Camera camera)
    {
        var values = ShaderValues.Global;
        float nightFactor = values.GetFloat("_NightFactor");
        count = FindNearest(camera, nightFactor);
        for (int i = 0; i < count; i++)
        {
            var (_, lamp, transform) = nearest[i];
            positions[i] = new(Vector3.Transform(lamp.Position, transform), 1 / (lamp.Range * transform.MaxScale));
            colours[i] = new(PaintPalette.Get(lamp.Paint) * lamp.IntensityAt(nightFactor), 1);
            directions[i] = lamp.Facing == default
                ? Vector4.UnitW
                : new(Vector3.Normalize(Vector3.TransformNormal(lamp.Facing, transform)), RimIntensity);
        }

        values.Set("_LampCount", count);
        values.Set("_LampPositions", MemoryMarshal.Cast<Vector4, float>(positions));
        values.Set("_LampColors", MemoryMarshal.Cast<Vector4, float>(colours));
        values.Set("_LampDirections", MemoryMarshal.Cast<Vector4, float>(directions));
    }

    /// <summary>Tells a shader which of the view's lamps reach an object, so that it leaves out the others.</summary>
    public static void SetReaching(Shader shader, in Bounds bounds)
    {
        const float Border = 1.05f;             // the paint's grain carries the light a little further

        Span<float> reaching = stackalloc float[MaxLamps];
        int reachingCount = 0;
        for (int i = 0; i < count; i++)
        {
            var position = positions[i].AsVector3();
            var nearestPoint = Vector3.Clamp(position, bounds.Min, bounds.Max);
            if (Vector3.Distance(position, nearestPoint) * positions[i].W < Border) reaching[reachingCount++] = i;
        }

        shader.Set("lampCount", reachingCount);
        shader.Set("lamps", reaching[..reachingCount]);
    }

    /// <summary>
    /// Collects the lit lamps (point lights) that shine into the view and are nearest to the camera's focus, by
    /// insertion sort. Returns how many were found.
    /// </summary>
    static int FindNearest(Camera camera, float nightFactor)
    {
        int found = 0;
        foreach (var group in LampGroup.All)
        {
            if (!camera.IncludesLayerOf(group.Object)) continue;

            var transform = group.Object.LocalToWorld;
            foreach (var lamp in group.Items)
            {
                if (lamp.Range <= 0 || lamp.IntensityAt(nightFactor) <= 0) continue;

                var position = Vector3.Transform(lamp.Position, transform);
                var reach = new Vector3(lamp.Range * transform.MaxScale);
                if (!camera.Frustum.Intersects(new(position - reach, position + reach))) continue;

                float distance = Vector3.Distance(position, camera.FocusPoint);
                int index = found;
                while (index > 0 && nearest[index - 1].Distance > distance) index--;
                if (index == MaxLamps) continue;

                found = Math.Min(found + 1, MaxLamps);
                Array.Copy(nearest, index, nearest, index + 1, found - index - 1);
                nearest[index] = new(distance, lamp, transform);
            }
        }
        return found;
    }

    /// <summary>
    /// A lamp (point light) that is a candidate for lighting the view, with its distance from the camera's focus and
    /// its object's world transform.
    /// </summary>
    readonly record struct Candidate(float Distance, Lamp Lamp, Matrix4x4 Transform);
}
