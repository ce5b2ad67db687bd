namespace Engine;

/// <summary>Prepares a large static mesh for a camera that looks along +z and pans along x.</summary>
public static class MeshSplitter
{
    /// <summary>
    /// Splits a mesh into its middle and up to two wings, which frustum culling can skip. In each, the parts are sorted
    /// from front to back, so that the depth test rejects hidden pixels before they are shaded.
    /// </summary>
    /// <param name="halfWidth">Parts that lie wholly further than this from x = 0 go into a wing.</param>
    public static IEnumerable<MeshData> SplitIntoWings(MeshData mesh, float halfWidth) => GetParts(mesh)
        .OrderBy(static part => part.Bounds.Min.Z)
        .GroupBy(part => (part.Bounds.Max.X < -halfWidth, part.Bounds.Min.X > halfWidth))
        .Select(parts => Extract(mesh, parts));

    /// <summary>Returns a copy of a mesh in which the parts are sorted from front to back.</summary>
    public static MeshData SortFrontToBack(MeshData mesh) =>
        Extract(mesh, GetParts(mesh).OrderBy(static part => part.Bounds.Min.Z));

    /// <summary>Returns the runs of triangles with one part id. They share vertices, and so stay together.</summary>
    static IEnumerable<Part> GetParts(MeshData mesh)
    {
        for (int start = 0, end; start < mesh.Indices.Count; start = end)
        {
            var bounds = Bounds.Empty;
            for (end = start; end < mesh.Indices.Count && GetVertex(end).Part == GetVertex(start).Part; end++)
                bounds = bounds.Including(GetVertex(end).Position);

            yield return new(start, end, bounds);
        }

        Vertex GetVertex(int index) => mesh.Vertices[(int)mesh.Indices[index]];
    }

    static MeshData Extract(MeshData mesh, IEnumerable<Part> parts)
    {
        var extract = new MeshData();
        var newIndices = new uint?[mesh.Vertices.Count];
        foreach (var part in parts)
        {
            for (int i = part.Start; i < part.End; i++)
                extract.Indices.Add(newIndices[mesh.Indices[i]] ??= CopyVertex(mesh.Indices[i]));
        }
        return extract;

        uint CopyVertex(uint index)
        {
            extract.Vertices.Add(mesh.Vertices[(int)index]);
            if (mesh.Tints.Count > 0) extract.Tints.Add(mesh.Tints[(int)index]);
            return (uint)extract.Vertices.Count - 1;
        }
    }

    /// <summary>A range of a mesh's indices, from the start up to but not including the end.</summary>
    readonly record struct Part(int Start, int End, Bounds Bounds);
}
