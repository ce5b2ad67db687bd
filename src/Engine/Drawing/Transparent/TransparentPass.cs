using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Draws sprites, lines and particles with alpha blending, sorted back to front. They also fade the ink outlines of
/// whatever lies behind them.
/// </summary>
sealed class TransparentPass : RenderPass
{
    readonly List<(float Depth, TransparentRenderer Renderer)> drawList = [];
    readonly List<WorldQuad> quads = [];
    readonly GpuBuffer buffer = new();
    readonly VertexLayout layout = new();

    public override int SliceCount => 0;
    public override bool DrawsDynamicSet => true;

    public override void Draw(RenderView view)
    {
        // Compiles the shader that nearly all transparent objects use, as most of them appear later.
        if (view.IsWarmingUp) Material.Transparent.Use(ShaderVariant.Transparent, rendererValues: null);

        CullAndSort(view);
        if (drawList.Count == 0) return;

        view.SceneBuffer.Begin();
        SetInkFadingBlend(BlendingFactor.One);
        Gpu.Gl.ColorMask(RenderView.InkDataAttachment, false, false, false, true);
        foreach (var (_, renderer) in drawList) DrawRenderer(renderer, view.Camera);
        Gpu.Gl.ColorMask(RenderView.InkDataAttachment, true, true, true, true);
    }

    void CullAndSort(RenderView view)
    {
        var camera = view.Camera;
        drawList.Clear();
        foreach (var renderer in Renderer.All)
        {
            if (renderer is not TransparentRenderer transparent) continue;
            if (!view.IsDrawing(transparent.IsDynamic) || !camera.IncludesLayerOf(transparent.Object)) continue;

            var bounds = transparent.Bounds;
            if (camera.Frustum.Intersects(bounds)) drawList.Add((camera.ToViewport(bounds.Centre).Z, transparent));
        }

        drawList.Sort(static (a, b) => b.Depth.CompareTo(a.Depth));
    }

    void DrawRenderer(TransparentRenderer renderer, Camera camera)
    {
        quads.Clear();
        renderer.CollectQuads(quads, camera);
        if (quads.Count == 0) return;

        buffer.Upload<WorldQuad>(CollectionsMarshal.AsSpan(quads));
        layout.SetAttributes(buffer, 0, WorldQuad.AttributeSizes, isPerInstance: true);
        foreach (var material in renderer.Materials)
        {
            if (material is null) continue;

            var shader = material.Use(ShaderVariant.Transparent, renderer.Values);
            shader.Set("rendererTexture", renderer.Texture ?? Texture.White);
            shader.Set("ambientStrength", renderer.AmbientStrength);
            Gpu.DrawProcedural(PrimitiveType.TriangleStrip, 4, quads.Count);
        }
    }
}
