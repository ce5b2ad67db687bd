using System.Numerics;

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

    /// <summary>Creates the components that cast the shadows of the model's objects, also in lamplight.</summary>
    public IEnumerable<Component> CreateShadows()
    {
        const float Footprint = 0.6f;           // the size of an object, relative to that of its blob shadow
        const float Reach = 0.8f;               // the same for the distance from the object at which the shadow ends

        foreach (var lamp in Lamps)
        {
            if (lamp.CastsShadows) yield return new ShadowLight(lamp);
        }

        if (BlobShadows.Count > 0) yield return new BlobShadowGroup(BlobShadows);
        foreach (var (position, radius, yaw, height) in BlobShadows)
        {
            yield return new ProxyShadowBox
            {
                Center = position + Vector3.UnitY * height / 2,
                Size = new(2 * Footprint * radius.X, height, 2 * Footprint * radius.Y),
                Yaw = yaw,
                FadeDistance = Reach * MathF.Min(radius.X, radius.Y),
                ActiveInQuality = ProxyShadowQualityFlag.Always,
            };
        }
    }
}
