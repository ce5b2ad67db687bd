using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Draws rain, snow, leaves and mist as GPU particles, in one draw call. Normally they come before the ink outlines and
/// fade the lines behind them. Time-sliced rendering draws them over the finished image instead, except for mist, which
/// is slow enough to be cached with the static set.
/// </summary>
sealed class PrecipitationPass(bool isAfterInk) : RenderPass
{
    const double MaxCycles = 1000;              // the count wraps here, before floats lose too much precision
    const int VerticesPerParticle = 6;

    [OutlivesRestart(WorldShaders.StayValid)] static Shader? shader;

    readonly List<VolumeInstance> instances = [];
    readonly GpuBuffer buffer = new();
    readonly VertexLayout layout = new();

    public override int SliceCount => 0;
    public override bool DrawsDynamicSet => isAfterInk;

    public override void Draw(RenderView view)
    {
        if (isAfterInk != (view.DrawSet == DrawSet.Dynamic)) return;

        int maxParticleCount = CollectVolumes(view);
        if (maxParticleCount <= 0) return;

        var target = isAfterInk ? view.Output : view.SceneBuffer;
        target.Begin();
        shader ??= WorldShaders.Load("precipitation.vert", "precipitation.frag");
        shader.Use(null);
        shader.Set("sceneDepth", isAfterInk ? view.StaticDepth : Texture.White);

        SetInkFadingBlend(BlendingFactor.SrcAlpha);
        if (isAfterInk) Gpu.Gl.Disable(EnableCap.DepthTest);
        else Gpu.Gl.ColorMask(RenderView.InkDataAttachment, false, false, false, true);
        Gpu.Gl.ColorMask(RenderView.ColourAttachment, true, true, true, !isAfterInk);

        buffer.Upload<VolumeInstance>(CollectionsMarshal.AsSpan(instances));
        layout.SetAttributes(buffer, 0, VolumeInstance.AttributeSizes, isPerInstance: true);
        Gpu.DrawProcedural(PrimitiveType.Triangles, VerticesPerParticle * maxParticleCount, instances.Count);
        Gpu.Gl.ColorMask(true, true, true, true);
    }

    /// <summary>
    /// Collects the boxes of rain, snow, leaves or mist to draw, and returns the largest particle count among them.
    /// </summary>
    int CollectVolumes(RenderView view)
    {
        instances.Clear();
        float maxCount = 0;
        foreach (var volume in PrecipitationVolume.All)
        {
            bool isDynamic = volume.Particle is not PrecipitationKind.Mist;
            if (volume.Count <= 0 || !view.IsDrawing(isDynamic)) continue;
            if (!view.Camera.IncludesLayerOf(volume.Object)) continue;

            float cycles = (float)(volume.Cycles % MaxCycles);
            instances.Add(new(volume.Object.Position, volume.Count, volume.Size, cycles, (float)volume.Particle));
            maxCount = MathF.Max(maxCount, volume.Count);
        }
        return (int)MathF.Ceiling(maxCount);
    }

    /// <summary>The GPU instance data of one box of weather particles, such as rain or snow.</summary>
    readonly record struct VolumeInstance(Vector3 Origin, float Count, Vector3 Size, float Cycles, float Kind)
    {
        public static readonly int[] AttributeSizes = [4, 4, 1];
    }
}
