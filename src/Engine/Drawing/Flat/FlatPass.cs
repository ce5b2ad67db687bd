using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Sprites, lines and particles, from far to near. They also dim the ink of what is behind them.</summary>
sealed class FlatPass : ViewPass
{
    readonly List<(float Distance, FlatRenderer Renderer)> order = [];
    readonly List<FlatPiece> pieces = [];
    readonly GpuBuffer buffer = new();
    readonly VertexLayout layout = new();

    public override int Steps => 0;
    public override bool FollowsMotion => true;

    public override void Draw(View view)
    {
        Collect(view);
        if (order.Count == 0) return;
        view.World.Begin();
        Gpu.DrawThrough(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        Gpu.Gl.BlendFuncSeparate(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.OneMinusSrcAlpha);
        Gpu.Gl.ColorMask(1, false, false, false, true);
        foreach (var (_, renderer) in order) Draw(renderer, view.Camera);
        Gpu.Gl.ColorMask(1, true, true, true, true);
    }

    void Collect(View view)
    {
        order.Clear();
        foreach (var renderer in Renderer.All)
            if (renderer is FlatRenderer flat && view.Wants(flat.Moves) && view.Camera.Sees(flat.Object) && view.Camera.Frustum.Touches(flat.Bounds))
                order.Add((view.Camera.ToViewport(flat.Bounds.Centre).Z, flat));
        order.Sort(static (a, b) => b.Distance.CompareTo(a.Distance));
    }

    void Draw(FlatRenderer renderer, Camera camera)
    {
        pieces.Clear();
        renderer.Show(pieces, camera);
        if (pieces.Count == 0) return;
        buffer.Fill<FlatPiece>(CollectionsMarshal.AsSpan(pieces));
        layout.Add(buffer, 0, FlatPiece.Layout, forEachInstance: true);
        foreach (var material in renderer.Materials)
        {
            if (material is null) continue;
            var shader = material.Use(Variant.Flat, renderer.Values);
            shader.Set("picture", renderer.Texture ?? Texture.White);
            shader.Set("shading", renderer.Shading);
            Gpu.DrawBare(PrimitiveType.TriangleStrip, 4, pieces.Count);
        }
    }
}
