using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Soft shadows below things, and the halos of lamps. They change the colour only, not the shapes that the ink follows.</summary>
sealed class BlobShadowAndHaloPass : RenderPass
{
    readonly record struct Spot(Vector3 Position, float Turn, Vector4 Look)
    {
        public static readonly int[] Layout = [4, 4];
    }

    readonly List<Spot> spots = [];
    readonly GpuBuffer buffer = new();
    readonly VertexLayout layout = new();
    Shader? shadows, halos;

    public override bool DrawsDynamicSet => true;

    public override void Draw(RenderView view)
    {
        view.SceneBuffer.Begin();
        Gpu.Gl.ColorMask(1, false, false, false, false);
        CollectShadows(view);
        Draw(shadows ??= Load(""), BlendingFactor.Zero, BlendingFactor.SrcColor);
        if (view.DrawSet != DrawSet.Dynamic)
        {
            CollectHalos(view);
            Draw(halos ??= Load("#define HALO"), BlendingFactor.OneMinusDstColor, BlendingFactor.One);    // light fills up what is missing to white
        }
        Gpu.Gl.ColorMask(1, true, true, true, true);
    }

    void CollectShadows(RenderView view)
    {
        spots.Clear();
        foreach (var group in BlobShadowGroup.All)
        {
            if (!view.IsDrawing(group.IsDynamic) || !view.Camera.IncludesLayerOf(group.Object)) continue;
            var place = group.Object.LocalToWorld;
            float turn = MathF.Atan2(place.M31, place.M33), size = place.Size;
            foreach (var spot in group.Items)
                spots.Add(new(Vector3.Transform(spot.Position, place), spot.Yaw + turn, new(spot.Radius * size, 0, 0)));
        }
    }

    void CollectHalos(RenderView view)
    {
        spots.Clear();
        float night = ShaderValues.Global.GetFloat("_NightFactor");
        foreach (var group in LampGroup.All)
        {
            if (!view.Camera.IncludesLayerOf(group.Object)) continue;
            var place = group.Object.LocalToWorld;
            foreach (var lamp in group.Items)
                if (lamp.HaloSize > 0 && lamp.IntensityAt(night) is var light && (light > 0 || view.IsWarmingUp))
                    spots.Add(new(Vector3.Transform(lamp.Position, place), 0, new(PaintPalette.Get(lamp.Paint) * light, lamp.HaloSize * place.Size)));
        }
    }

    void Draw(Shader shader, BlendingFactor source, BlendingFactor target)
    {
        if (spots.Count == 0) return;
        buffer.Upload<Spot>(CollectionsMarshal.AsSpan(spots));
        layout.SetAttributes(buffer, 0, Spot.Layout, forEachInstance: true);
        Gpu.SetTransparentState(source, target);
        shader.Use(null);
        Gpu.DrawProcedural(PrimitiveType.TriangleStrip, 4, spots.Count);
    }

    static Shader Load(string defines) => new(ShaderVariantCache.WorldFolder + "spots.vert", ShaderVariantCache.WorldFolder + "spots.frag", defines);
}
