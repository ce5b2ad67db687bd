using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Sprites, lines and particles, from far to near. They also dim the ink of what is behind them.</summary>
sealed class TransparentPass : RenderPass
{
    readonly List<(float Distance, TransparentRenderer Renderer)> order = [];
    readonly List<WorldQuad> pieces = [];
    readonly GpuBuffer buffer = new();
    readonly VertexLayout layout = new();

    public override int SliceCount => 0;
    public override bool DrawsDynamicSet => true;

    public override void Draw(RenderView view)
    {
        Collect(view);
        if (order.Count == 0) return;
        view.SceneBuffer.Begin();
        Gpu.SetTransparentState(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        Gpu.Gl.BlendFuncSeparate(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.OneMinusSrcAlpha);
        Gpu.Gl.ColorMask(1, false, false, false, true);
        foreach (var (_, renderer) in order) Draw(renderer, view.Camera);
        Gpu.Gl.ColorMask(1, true, true, true, true);
    }

    void Collect(RenderView view)
    {
        order.Clear();
        foreach (var renderer in Renderer.All)
            if (renderer is TransparentRenderer flat && view.IsDrawing(flat.IsDynamic) && view.Camera.IncludesLayerOf(flat.Object) && view.Camera.Frustum.Intersects(flat.Bounds))
                order.Add((view.Camera.ToViewport(flat.Bounds.Centre).Z, flat));
        order.Sort(static (a, b) => b.Distance.CompareTo(a.Distance));
    }

    void Draw(TransparentRenderer renderer, Camera camera)
    {
        pieces.Clear();
        renderer.CollectQuads(pieces, camera);
        if (pieces.Count == 0) return;
        buffer.Upload<WorldQuad>(CollectionsMarshal.AsSpan(pieces));
        layout.SetAttributes(buffer, 0, WorldQuad.AttributeSizes, forEachInstance: true);
        foreach (var material in renderer.Materials)
        {
            if (material is null) continue;
            var shader = material.Use(ShaderVariant.Transparent, renderer.Values);
            shader.Set("picture", renderer.Texture ?? Texture.White);
            shader.Set("shading", renderer.AmbientStrength);
            Gpu.DrawProcedural(PrimitiveType.TriangleStrip, 4, pieces.Count);
        }
    }
}
