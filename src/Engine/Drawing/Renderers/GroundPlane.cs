using System.Numerics;

namespace Engine;

/// <summary>Lays a painted page on the ground.</summary>
public static class GroundPlane
{
    public static MeshRenderer CreateRenderer(GroundPage page)
    {
        var material = new Material();
        material.Values.SetKeyword("GROUND_ON", true);
        material.Values.Set("_GroundTexture", new Texture(page.Bitmap));
        material.Values.Set("_GroundMap", [.. Numbers(page.ProjectionU), .. Numbers(page.ProjectionV), .. Numbers(page.ProjectionW)]);
        material.Values.Set("_WashColor", page.BaseWash?.Colour ?? Colour.Clear);
        return new() { Mesh = new(Sheet(page.Centre, page.Size / 2, page.BaseWash?.Paint ?? 0)), Materials = [material] };

        static float[] Numbers(Vector3 row) => [row.X, row.Y, row.Z];
    }

    static MeshData Sheet(Vector3 centre, Vector2 half, int paint)
    {
        var data = new MeshData();
        foreach (var corner in new[] { new Vector2(-1, -1), new(-1, 1), new(1, 1), new(1, -1) })
            data.Vertices.Add(new(centre + new Vector3(corner.X * half.X, 0, corner.Y * half.Y), Vector3.UnitY, PaintIndex: paint));
        data.Indices.AddRange([0, 1, 2, 0, 2, 3]);
        return data;
    }
}
