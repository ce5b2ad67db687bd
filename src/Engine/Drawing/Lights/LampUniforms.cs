using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Picks the lit lamps (point lights) nearest to a camera's focus and passes them to the shaders.</summary>
static class LampUniforms
{
    const int MaxLamps = 16;                    // the length of the arrays in lighting.glsl
    const int GridColumns = 16, GridRows = 8;   // as in lighting.glsl
    const float RimIntensity = 0.3f;            // of a directed lamp, at right angles to its direction

    static readonly Candidate[] nearest = new Candidate[MaxLamps];
    static readonly Vector4[] positions = new Vector4[MaxLamps];
    static readonly Vector4[] colours = new Vector4[MaxLamps];
    static readonly Vector4[] directions = new Vector4[MaxLamps];
    static readonly float[] grid = new float[GridColumns * GridRows];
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
        SetGrid(values);
    }

    /// <summary>
    /// Lays a grid over the ground, and notes for each cell which lamps reach it. The shader leaves out the others.
    /// </summary>
    static void SetGrid(ShaderValues values)
    {
        var area = Bounds.Empty;
        foreach (var lamp in positions.AsSpan(0, count))
        {
            var reach = new Vector3(GetReach(lamp));
            area = area.Including(new Bounds(lamp.AsVector3() - reach, lamp.AsVector3() + reach));
        }

        var cellSize = count == 0 ? Vector3.One : area.Size / new Vector3(GridColumns, 1, GridRows);
        for (int cell = 0; cell < grid.Length; cell++)
        {
            var min = area.Min + cellSize * new Vector3(cell % GridColumns, 0, cell / GridColumns);
            grid[cell] = GetLampsNear(min, min + cellSize);
        }
        values.Set("_LampGrid", grid);
        values.Set("_LampGridArea", new Vector4(area.Min.X, area.Min.Z, 1 / cellSize.X, 1 / cellSize.Z));
    }

    /// <summary>Returns the lamps that shine into a part of the world, as bits.</summary>
    static int GetLampsNear(Vector3 min, Vector3 max)
    {
        int lamps = 0;
        for (int i = 0; i < count; i++)
        {
            var position = positions[i].AsVector3();
            if (Vector3.Distance(position, Vector3.Clamp(position, min, max)) < GetReach(positions[i])) lamps |= 1 << i;
        }
        return lamps;
    }

    // The paint's grain carries the light a little further than its range.
    static float GetReach(Vector4 lamp) => 1.05f / lamp.W;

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
