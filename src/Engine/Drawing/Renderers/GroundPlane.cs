using System.Numerics;

namespace Engine;

/// <summary>Builds the mesh renderer for the ground of a game location: one horizontal, textured quad.</summary>
public static class GroundPlane
{
    public static MeshRenderer CreateRenderer(GroundTexture ground)
    {
        var (u, v, w) = (ground.ProjectionU, ground.ProjectionV, ground.ProjectionW);
        var material = new Material();
        material.Values.SetKeyword("GROUND_ON", true);
        material.Values.Set("_GroundTexture", new Texture(ground.Bitmap));
        material.Values.Set("_GroundProjection", [u.X, u.Y, u.Z, v.X, v.Y, v.Z, w.X, w.Y, w.Z]);
        material.Values.Set("_WashColor", ground.BaseWash?.Colour ?? Colour.Clear);

        var quad = CreateQuad(ground.Centre, ground.Size / 2, ground.BaseWash?.Paint ?? 0);
        return new() { Mesh = new(quad), Materials = [material] };
    }

    static MeshData CreateQuad(Vector3 centre, Vector2 halfSize, int paintIndex)
    {
        var data = new MeshData();
        foreach (var corner in (Vector2[])[new(-1, -1), new(-1, 1), new(1, 1), new(1, -1)])
        {
            var position = centre + new Vector3(corner.X * halfSize.X, 0, corner.Y * halfSize.Y);
            data.Vertices.Add(new(position, Vector3.UnitY, PaintIndex: paintIndex));
        }

        data.Indices.AddRange([0, 1, 2, 0, 2, 3]);
        return data;
    }
}
