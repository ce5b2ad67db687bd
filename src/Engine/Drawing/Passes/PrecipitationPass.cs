using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Rain, snow, leaves or mist. Drawn before the ink they also dim the lines behind them. Where the picture is painted in steps
/// there is no such moment, and they lie over the finished one; but mist is slow enough to be painted with what stands still.
/// </summary>
sealed class PrecipitationPass(bool isOverInk) : RenderPass
{
    const double LapsKept = 1000;               // beyond this floats would be too coarse

    readonly record struct Box(Vector3 Middle, float Count, Vector3 Size, float Laps, float Piece)
    {
        public static readonly int[] Layout = [4, 4, 1];
    }

    [OutlivesRestart("compiled shaders stay good")] static Shader? shader;

    readonly List<Box> boxes = [];
    readonly GpuBuffer buffer = new();
    readonly VertexLayout layout = new();

    public override int SliceCount => 0;
    public override bool DrawsDynamicSet => isOverInk;

    public override void Draw(RenderView view)
    {
        if (isOverInk != (view.DrawSet == DrawSet.Dynamic) || Collect(view) is not (> 0 and var most)) return;
        (isOverInk ? view.Output : view.SceneBuffer).Begin();
        shader ??= new(ShaderVariantCache.WorldFolder + "fall.vert", ShaderVariantCache.WorldFolder + "fall.frag");
        shader.Use(null);
        shader.Set("behind", isOverInk ? view.StaticDepth : Texture.White);
        Gpu.SetTransparentState(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha);
        Gpu.Gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.OneMinusSrcAlpha);
        if (isOverInk) Gpu.Gl.Disable(EnableCap.DepthTest); else Gpu.Gl.ColorMask(1, false, false, false, true);
        Gpu.Gl.ColorMask(0, true, true, true, !isOverInk);
        buffer.Upload<Box>(CollectionsMarshal.AsSpan(boxes));
        layout.SetAttributes(buffer, 0, Box.Layout, forEachInstance: true);
        Gpu.DrawProcedural(PrimitiveType.Triangles, 6 * most, boxes.Count);
        Gpu.Gl.ColorMask(true, true, true, true);
    }

    /// <returns>The most pieces in one of them.</returns>
    int Collect(RenderView view)
    {
        boxes.Clear();
        float most = 0;
        foreach (var fall in PrecipitationVolume.All)
        {
            if (fall.Count <= 0 || !view.IsDrawing(moving: fall.Kind is not PrecipitationKind.Mist) || !view.Camera.IncludesLayerOf(fall.Object)) continue;
            boxes.Add(new(fall.Object.Position, fall.Count, fall.Size, (float)(fall.Cycles % LapsKept), (float)fall.Kind));
            most = MathF.Max(most, fall.Count);
        }
        return (int)MathF.Ceiling(most);
    }
}
