using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Builds the unit-sized book mesh that all books share, with its spine facing the viewer. The texture coordinate u
/// runs from 1 to 2 across the spine and is 0 elsewhere, which tells the shader where to print the title.
/// </summary>
static class BookMesh
{
    const float CoverInnerX = 0.38f;            // the distance of a cover's inner side from the middle
    const float SpineDepth = 0.06f;
    const float PagesTop = 0.98f;

    static readonly float[] spineColumns = [-0.5f, -0.36f, 0, 0.36f, 0.5f];

    public static MeshData Build()
    {
        var builder = new ModelBuilder(new Model(), seed: 0) { Transform = ModelBuilder.RecipeToWorld };
        for (int i = 1; i < spineColumns.Length; i++) AddSpineStrip(builder, spineColumns[i - 1], spineColumns[i]);
        AddCover(builder, side: -1);
        AddCover(builder, side: 1);
        AddPages(builder);
        return builder.Model.Mesh;
    }

    /// <summary>Adds one vertical strip of a book's rounded spine, and the top face above that strip.</summary>
    static void AddSpineStrip(ModelBuilder builder, float left, float right)
    {
        builder.AddQuad(AddVertex(left, 0), AddVertex(right, 0), AddVertex(right, 1), AddVertex(left, 1));
        builder.AddFace(
            null,
            new(left, 1, Bulge(left)), new(right, 1, Bulge(right)),
            new(right, 1, -SpineDepth), new(left, 1, -SpineDepth));

        uint AddVertex(float x, float y) =>
            builder.AddVertex(new(x, y, Bulge(x)), normal: new(x * 1.1f, 0, 1), uv: new(x + 1.5f, y));

        static float Bulge(float x) => 0.05f * (1 - 4 * x * x);
    }

    /// <summary>Adds the outer, top and inner faces of a book's left (side -1) or right (side 1) cover.</summary>
    static void AddCover(ModelBuilder builder, int side)
    {
        const float Front = -SpineDepth;
        float outer = 0.5f * side, inner = CoverInnerX * side;
        AddFace(new(outer, 0, 0), new(outer, 0, -1), new(outer, 1, -1), new(outer, 1, 0));
        AddFace(new(outer, 1, Front), new(outer, 1, -1), new(inner, 1, -1), new(inner, 1, Front));
        AddFace(new(inner, 1, Front), new(inner, 1, -1), new(inner, PagesTop, -1), new(inner, PagesTop, Front));

        void AddFace(Vector3 a, Vector3 b, Vector3 c, Vector3 d) =>
            builder.AddFace(null, side > 0 ? [a, b, c, d] : [d, c, b, a]);
    }

    /// <summary>Adds the pale top edge and fore edge of a book's pages.</summary>
    static void AddPages(ModelBuilder builder)
    {
        builder.AddFace(
            Surface.Edge,
            new(-CoverInnerX, PagesTop, -0.05f), new(CoverInnerX, PagesTop, -0.05f),
            new(CoverInnerX, PagesTop, -0.98f), new(-CoverInnerX, PagesTop, -0.98f));
        builder.AddFace(
            Surface.Edge,
            new(0.5f, 0, -0.97f), new(-0.5f, 0, -0.97f),
            new(-0.5f, 1, -0.97f), new(0.5f, 1, -0.97f));
    }
}
