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
        DrawList(view.Camera);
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

    /// <summary>Draws the list in order, with one draw call for neighbours that look alike.</summary>
    void DrawList(Camera camera)
    {
        quads.Clear();
        for (int i = 0; i < drawList.Count; i++)
        {
            var renderer = drawList[i].Renderer;
            renderer.CollectQuads(quads, camera);
            if (i + 1 < drawList.Count && renderer.SharesLookWith(drawList[i + 1].Renderer)) continue;

            DrawQuads(renderer);
            quads.Clear();
        }
    }

    /// <summary>Draws the collected quads with the materials and the texture of a renderer.</summary>
    void DrawQuads(TransparentRenderer renderer)
    {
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
