using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Builds card-and-paper solids into a <see cref="Model"/>, each on its own origin and then put in its <see cref="Transform"/>.
/// Recipes are written as one draws: x right, y up, z towards the viewer. The outermost place turns that into the world's
/// own space (<see cref="RecipeToWorld"/>), and nothing else has to know.
/// </summary>
public sealed partial class ModelBuilder(Model into, int seed)
{
    /// <summary>Takes the space of recipes to that of the world, and back: a mirror, so that letters read the right way round.</summary>
    public static readonly Matrix4x4 RecipeToWorld = Matrix4x4.CreateScale(1, 1, -1);

    readonly List<(Vector3 Position, Vector3 SeenFrom)> drawn = [];     // the corners of the present part, on its own origin
    Matrix4x4 place = Matrix4x4.Identity, toNormal = Matrix4x4.Identity;
    bool isMirrored;
    int parts;
    float part;

    public Model Model => into;
    /// <summary>Everything by chance comes from here, so that a recipe gives the same model every time.</summary>
    public Random Random { get; } = new(seed);

    public int[] Paints { get; set; } = [0];
    public int Paint { get; set; }
    public Surface Surface { get; set; }
    /// <summary>How far the hand strays from the ruler, in metres.</summary>
    public float Jitter { get; set; }

    /// <summary>The part that glowed last: the glass of the lamp that follows.</summary>
    public float LastGlowPartId { get; private set; }

    /// <summary>The bone of a <see cref="Skeleton"/> that moves what is built; its joint is the origin then.</summary>
    public int? Bone { get; set; }

    public Matrix4x4 Transform
    {
        get => place;
        set
        {
            place = value;
            isMirrored = value.GetDeterminant() < 0;
            Matrix4x4.Invert(value with { Translation = default }, out var back);
            toNormal = Matrix4x4.Transpose(back);
        }
    }

    public Vector3 Position => place.Translation;

    /// <summary>The place for a thing with a mesh of its own, which must not be mirrored: its front looks towards -z.</summary>
    public Matrix4x4 InstanceTransform => isMirrored ? RecipeToWorld * place : Matrix4x4.CreateScale(-1, 1, 1) * RecipeToWorld * place;

    /// <summary>What follows is another part: the ink draws a line between the two.</summary>
    public void BeginPart() => part = ++parts * 0.618034f % 1;

    /// <summary>Takes over what a line says about all that it makes.</summary>
    /// <param name="copy">Copies take turns in the paints.</param>
    internal void BeginStatement(Clause line, int[] paints, int copy)
    {
        Paints = paints.Length > 0 ? paints : [0];
        Paint = Paints[copy % Paints.Length];
        Surface = line.Has("glow") ? Surface.Glow : line.Has("plain") ? Surface.Plain : Surface.Paint;
        if (line.Has("sway")) Surface |= Surface.Sways;
        Jitter = line.Has("neat") ? 0 : 0.004f;
        if (!line.Has("plain")) BeginPart();
    }

    /// <summary>Says where a picture lies on what the line has made: it covers each flat side, and whatever is round from the front.</summary>
    internal void EndStatement()
    {
        var box = Bounds.Empty;
        foreach (var corner in drawn) box = box.Including(corner.Position);
        var size = Vector3.Max(box.Size, new(1e-6f));
        var vertices = CollectionsMarshal.AsSpan(into.Mesh.Vertices)[^drawn.Count..];
        for (int i = 0; i < vertices.Length; i++)
        {
            Vector3 at = (drawn[i].Position - box.Min) / size, side = Vector3.Abs(drawn[i].SeenFrom);
            vertices[i] = vertices[i] with { Uv = side.Y > side.X && side.Y > side.Z ? new(at.X, at.Z) : new(side.X > side.Z ? at.Z : at.X, 1 - at.Y) };
        }
        drawn.Clear();
    }

    public uint AddVertex(Vector3 position, Vector3 normal, Vector2 uv = default, Surface? surface = null, bool isFlat = false)
    {
        drawn.Add((position, isFlat ? normal : Vector3.UnitZ));
        var vertices = into.Mesh.Vertices;
        var joint = Bone is { } bone ? Skeleton.BindPositions[bone] : default;
        var kind = surface is { } own ? own | Surface & Surface.Sways : Surface;
        if (Surface is Surface.Glow) LastGlowPartId = part;
        vertices.Add(new(Vector3.Transform(position, place) + joint, Vector3.Normalize(Vector3.TransformNormal(normal, toNormal)), uv,
                         Paint, (int)kind, part, Bone ?? 0));
        return (uint)vertices.Count - 1;
    }

    /// <summary>Anticlockwise from outside, as one draws it.</summary>
    public void AddTriangle(uint a, uint b, uint c) => into.Mesh.Indices.AddRange(isMirrored ? [a, c, b] : [a, b, c]);

    public void AddQuad(uint a, uint b, uint c, uint d)
    {
        AddTriangle(a, b, c);
        AddTriangle(a, c, d);
    }

    /// <summary>A flat face with corners of its own.</summary>
    public void AddFace(Surface? surface, params ReadOnlySpan<Vector3> corners)
    {
        var normal = Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]);
        if (IsNothing(normal) && corners.Length > 3) normal = Vector3.Cross(corners[2] - corners[0], corners[3] - corners[0]);
        if (IsNothing(normal)) return;
        normal = Vector3.Normalize(normal);
        uint first = 0, last = 0;
        for (int i = 0; i < corners.Length; i++)
        {
            uint corner = AddVertex(corners[i], normal, default, surface, isFlat: true);
            if (i == 0) first = corner;
            if (i >= 2) AddTriangle(first, last, corner);
            last = corner;
        }

        static bool IsNothing(Vector3 normal) => normal.LengthSquared() < 1e-14f;
    }

    float Stray() => (Random.NextSingle() * 2 - 1) * Jitter;
}
