namespace Engine;

/// <summary>The result of building a model recipe: one mesh, plus its lamps, blob shadows and mesh instances.</summary>
public sealed class Model
{
    public MeshData Mesh { get; } = new();
    public List<Lamp> Lamps { get; } = [];
    public List<BlobShadow> BlobShadows { get; } = [];

    /// <summary>
    /// The placements of a 3D model's GPU-instanced meshes, keyed by the game's name for the mesh, such as "book".
    /// </summary>
    public Dictionary<string, List<MeshInstance>> Instances { get; } = [];
}
