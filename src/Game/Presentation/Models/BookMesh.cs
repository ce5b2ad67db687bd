using System.Numerics;
using Engine;

namespace Game;

/// <summary>One book for all books of the world: 1 x 1 x 1, its spine towards the reader. The spine has u from 1 to 2, all else 0.</summary>
static class BookMesh
{
    const float Inner = 0.38f, SetIn = 0.06f, PagesTop = 0.98f;     // where the boards end, how deep and how high the pages begin
    static readonly float[] columns = [-0.5f, -0.36f, 0, 0.36f, 0.5f];

    public static MeshData Build()
    {
        var modeller = new ModelBuilder(new Model(), seed: 0) { Transform = ModelBuilder.RecipeToWorld };
        for (int i = 1; i < columns.Length; i++) AddSpine(modeller, columns[i - 1], columns[i]);
        AddBoard(modeller, -1);
        AddBoard(modeller, 1);
        modeller.AddFace(Surface.Edge, new(-Inner, PagesTop, -0.05f), new(Inner, PagesTop, -0.05f), new(Inner, PagesTop, -0.98f), new(-Inner, PagesTop, -0.98f));
        modeller.AddFace(Surface.Edge, new(0.5f, 0, -0.97f), new(-0.5f, 0, -0.97f), new(-0.5f, 1, -0.97f), new(0.5f, 1, -0.97f));
        return modeller.Model.Mesh;
    }

    /// <summary>A strip of the rounded back, and the rim above it.</summary>
    static void AddSpine(ModelBuilder modeller, float left, float right)
    {
        modeller.AddQuad(Corner(left, 0), Corner(right, 0), Corner(right, 1), Corner(left, 1));
        modeller.AddFace(null, new(left, 1, Depth(left)), new(right, 1, Depth(right)), new(right, 1, -SetIn), new(left, 1, -SetIn));

        uint Corner(float x, float y) => modeller.AddVertex(new(x, y, Depth(x)), new(x * 1.1f, 0, 1), new(x + 1.5f, y));
        static float Depth(float x) => 0.05f * (1 - 4 * x * x);
    }

    static void AddBoard(ModelBuilder modeller, int side)
    {
        float outer = 0.5f * side, inner = Inner * side;
        Add(new(outer, 0, 0), new(outer, 0, -1), new(outer, 1, -1), new(outer, 1, 0));
        Add(new(outer, 1, -SetIn), new(outer, 1, -1), new(inner, 1, -1), new(inner, 1, -SetIn));
        Add(new(inner, 1, -SetIn), new(inner, 1, -1), new(inner, PagesTop, -1), new(inner, PagesTop, -SetIn));

        void Add(Vector3 a, Vector3 b, Vector3 c, Vector3 d) => modeller.AddFace(null, side > 0 ? [a, b, c, d] : [d, c, b, a]);
    }
}
