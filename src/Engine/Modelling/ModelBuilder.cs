using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A procedural mesh builder that adds solids (boxes, extrusions, lathes, tubes and so on) to a <see cref="Model"/>.
/// Each solid is built around its own origin in recipe space (x right, y up, z towards the viewer) and then moved by
/// <see cref="Transform"/>.
/// </summary>
public sealed partial class ModelBuilder(Model model, int seed)
{
    const float DefaultJitter = 0.004f;         // metres
    const Surface Movements = Surface.Sways | Surface.Floats;
    const float PartIdStep = 0.618034f;         // the golden ratio keeps the ids of consecutive parts far apart

    /// <summary>Converts recipe space to the left-handed world space, and back, by mirroring z.</summary>
    public static readonly Matrix4x4 RecipeToWorld = Matrix4x4.CreateScale(1, 1, -1);

    // The vertices of the current solid before their transform, kept to generate texture coordinates.
    readonly List<(Vector3 Position, Vector3 ProjectionAxis)> localVertices = [];
    Matrix4x4 transform = Matrix4x4.Identity;
    Matrix4x4 normalMatrix = Matrix4x4.Identity;
    bool isMirrored;
    int partCount;
    float partId;

    public Model Model => model;

    /// <summary>
    /// The seeded random number generator of the mesh builder, so that a procedural model comes out the same every
    /// time.
    /// </summary>
    public Random Random { get; } = new(seed);

    /// <summary>The palette colour indices that the stripes or facets of the shape being built cycle through.</summary>
    public int[] Paints { get; set; } = [0];

    /// <summary>The palette colour index that the mesh builder gives to new vertices.</summary>
    public int Paint { get; set; }

    /// <summary>
    /// The type of shading, such as plain or glowing, that the mesh builder gives to new vertices, unless a face
    /// overrides it.
    /// </summary>
    public Surface Surface { get; set; }

    /// <summary>The largest random offset of a box's corners, in metres. Jitter makes boxes look handmade.</summary>
    public float Jitter { get; set; }

    /// <summary>
    /// The id of the model's most recently built emissive part. The next lamp that is added to the model lights up
    /// along with that part.
    /// </summary>
    public float LastGlowPartId { get; private set; }

    /// <summary>
    /// The index of the skeleton bone that new vertices are skinned to, or null for a rigid model. While a bone is set,
    /// positions are relative to its joint.
    /// </summary>
    public int? Bone { get; set; }

    /// <summary>Whether the shapes being built ride the swell.</summary>
    public bool IsAfloat { get; set; }

    /// <summary>
    /// The matrix that takes new vertices from the local space of the shape being built to model space.
    /// </summary>
    public Matrix4x4 Transform
    {
        get => transform;
        set
        {
            transform = value;
            isMirrored = value.GetDeterminant() < 0;
            normalMatrix = value.NormalMatrix;
        }
    }

    /// <summary>The model-space origin of the shape that the mesh builder is adding.</summary>
    public Vector3 Position => transform.Translation;

    /// <summary>
    /// The mesh builder's current transform with any mirroring removed, for placing an instance of a separate mesh
    /// whose front faces -z. A mirrored instance would have its triangle winding reversed.
    /// </summary>
    public Matrix4x4 InstanceTransform => isMirrored
        ? RecipeToWorld * transform
        : Matrix4x4.CreateScale(-1, 1, 1) * RecipeToWorld * transform;

    /// <summary>Gives the following vertices a new part id. Ink outlines are drawn where part ids differ.</summary>
    public void BeginPart()
    {
        partCount++;
        partId = partCount * PartIdStep % 1;
    }

    /// <summary>
    /// Adds a mesh vertex with the builder's current transform, palette colour, part id and bone, and returns its
    /// index.
    /// </summary>
    /// <param name="surface">Replaces the current surface type for this vertex; its movement is kept.</param>
    /// <param name="isFlat">Whether the texture is projected along the normal instead of from the front.</param>
    public uint AddVertex(
        Vector3 position, Vector3 normal, Vector2 uv = default, Surface? surface = null, bool isFlat = false)
    {
        localVertices.Add((position, isFlat ? normal : Vector3.UnitZ));
        if (Surface is Surface.Glow) LastGlowPartId = partId;

        var joint = Bone is { } bone ? Skeleton.BindPositions[bone] : default;
        var modelPosition = Vector3.Transform(position, transform) + joint;
        var modelNormal = Vector3.Normalize(Vector3.TransformNormal(normal, normalMatrix));
        var vertexSurface = surface is { } replacement ? replacement | (Surface & Movements) : Surface;

        var vertices = model.Mesh.Vertices;
        vertices.Add(new(modelPosition, modelNormal, uv, Paint, (int)vertexSurface, partId, Bone ?? 0));
        return (uint)vertices.Count - 1;
    }

    /// <summary>
    /// Adds a triangle to the mesh from three vertex indices, anticlockwise seen from outside (right-handed axes).
    /// </summary>
    public void AddTriangle(uint a, uint b, uint c) => model.Mesh.Indices.AddRange(isMirrored ? [a, c, b] : [a, b, c]);

    /// <summary>
    /// Adds a quad to the mesh as two triangles, from four vertex indices that run anticlockwise seen from outside
    /// (right-handed axes).
    /// </summary>
    public void AddQuad(uint a, uint b, uint c, uint d)
    {
        AddTriangle(a, b, c);
        AddTriangle(a, c, d);
    }

    /// <summary>Adds a flat-shaded convex polygon as a triangle fan. A polygon without area is skipped.</summary>
    /// <param name="surface">The surface type of the face, or null for the current one.</param>
    public void AddFace(Surface? surface, params ReadOnlySpan<Vector3> points)
    {
        var normal = Vector3.Cross(points[1] - points[0], points[2] - points[0]);
        if (IsZero(normal) && points.Length > 3) normal = Vector3.Cross(points[2] - points[0], points[3] - points[0]);
        if (IsZero(normal)) return;
        normal = Vector3.Normalize(normal);

        uint first = 0, previous = 0;
        for (int i = 0; i < points.Length; i++)
        {
            uint vertex = AddVertex(points[i], normal, default, surface, isFlat: true);
            if (i == 0) first = vertex;
            if (i >= 2) AddTriangle(first, previous, vertex);
            previous = vertex;
        }

        static bool IsZero(Vector3 normal) => normal.LengthSquared() < 1e-14f;
    }

    /// <summary>Adds a finished mesh, with the builder's current transform and the mesh's own colours.</summary>
    public void AddMesh(MeshData mesh)
    {
        BeginPart();
        model.Mesh.Add(mesh, transform, partId);
    }

    /// <summary>
    /// Begins a shape of a procedural model: sets the mesh builder's colour, shading, jitter and part id from the
    /// shape's line in the model recipe.
    /// </summary>
    /// <param name="copyIndex">Which copy of the line's solid is built; copies cycle through the paints.</param>
    internal void BeginSolid(Clause line, int[] paints, int copyIndex)
    {
        Paints = paints.Length > 0 ? paints : [0];
        Paint = Paints[copyIndex % Paints.Length];
        Jitter = line.Has("neat") ? 0 : DefaultJitter;

        bool isPlain = line.Has("plain");
        if (line.Has("glow")) Surface = Surface.Glow;
        else Surface = isPlain ? Surface.Plain : Surface.Paint;
        if (line.Has("sway")) Surface |= Surface.Sways;
        if (IsAfloat) Surface |= Surface.Floats;

        if (!isPlain) BeginPart();
    }

    /// <summary>
    /// Generates texture coordinates for the vertices of the shape just built, by box projection: a texture covers each
    /// flat side once, and is projected onto curved surfaces from the front.
    /// </summary>
    internal void EndSolid()
    {
        var bounds = Bounds.Empty;
        foreach (var vertex in localVertices) bounds = bounds.Including(vertex.Position);
        var size = Vector3.Max(bounds.Size, new(1e-6f));

        var vertices = CollectionsMarshal.AsSpan(model.Mesh.Vertices)[^localVertices.Count..];
        for (int i = 0; i < vertices.Length; i++)
        {
            var (position, axis) = localVertices[i];
            vertices[i] = vertices[i] with { Uv = ProjectUv((position - bounds.Min) / size, Vector3.Abs(axis)) };
        }
        localVertices.Clear();
    }

    static Vector2 ProjectUv(Vector3 point, Vector3 axis)
    {
        bool isHorizontal = axis.Y > axis.X && axis.Y > axis.Z;
        if (isHorizontal) return new(point.X, point.Z);
        return new(axis.X > axis.Z ? point.Z : point.X, 1 - point.Y);
    }
}
