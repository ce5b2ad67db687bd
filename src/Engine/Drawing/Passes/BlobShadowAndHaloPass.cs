using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Draws blob shadows on the ground and halos around lamps as instanced quads. Both change only the colour, so they
/// get no ink outlines.
/// </summary>
sealed class BlobShadowAndHaloPass : RenderPass
{
    readonly List<Instance> instances = [];
    readonly GpuBuffer buffer = new();
    readonly VertexLayout layout = new();
    Shader? shadowShader, haloShader;

    public override bool DrawsDynamicSet => true;

    public override void Draw(RenderView view)
    {
        view.SceneBuffer.Begin();
        Gpu.Gl.ColorMask(RenderView.InkDataAttachment, false, false, false, false);

        shadowShader ??= WorldShaders.Load("blob-shadow-halo.vert", "blob-shadow-halo.frag");
        CollectShadows(view);
        DrawInstances(shadowShader, BlendingFactor.Zero, BlendingFactor.SrcColor);              // multiply

        if (view.DrawSet != DrawSet.Dynamic)
        {
            haloShader ??= WorldShaders.Load("blob-shadow-halo.vert", "blob-shadow-halo.frag", "#define HALO");
            CollectHalos(view);
            DrawInstances(haloShader, BlendingFactor.OneMinusDstColor, BlendingFactor.One);     // screen
        }

        Gpu.Gl.ColorMask(RenderView.InkDataAttachment, true, true, true, true);
    }

    void CollectShadows(RenderView view)
    {
        instances.Clear();
        foreach (var group in BlobShadowGroup.All)
        {
            if (!view.IsDrawing(group.IsDynamic) || !view.Camera.IncludesLayerOf(group.Object)) continue;
            if (view.HasProxyShadowsOf(group.IsDynamic)) continue;

            var transform = group.Object.LocalToWorld;
            float yaw = MathF.Atan2(transform.M31, transform.M33);
            float scale = transform.MaxScale;
            foreach (var shadow in group.Items)
            {
                var position = Vector3.Transform(shadow.Position, transform);
                instances.Add(new(position, shadow.Yaw + yaw, new(shadow.Radius * scale, 0, 0)));
            }
        }
    }

    void CollectHalos(RenderView view)
    {
        instances.Clear();
        float nightFactor = ShaderValues.Global.GetFloat("_NightFactor");
        foreach (var group in LampGroup.All)
        {
            if (!view.Camera.IncludesLayerOf(group.Object)) continue;

            var transform = group.Object.LocalToWorld;
            foreach (var lamp in group.Items)
            {
                float intensity = lamp.IntensityAt(nightFactor);
                bool isDrawn = lamp.HaloSize > 0 && (intensity > 0 || view.IsWarmingUp);
                if (!isDrawn) continue;

                var position = Vector3.Transform(lamp.Position, transform);
                var colour = PaintPalette.Get(lamp.Paint) * intensity;
                instances.Add(new(position, 0, new(colour, lamp.HaloSize * transform.MaxScale)));
            }
        }
    }

    void DrawInstances(Shader shader, BlendingFactor source, BlendingFactor destination)
    {
        if (instances.Count == 0) return;

        buffer.Upload<Instance>(CollectionsMarshal.AsSpan(instances));
        layout.SetAttributes(buffer, 0, Instance.AttributeSizes, isPerInstance: true);
        Gpu.SetTransparentState(source, destination);
        shader.Use(null);
        Gpu.DrawProcedural(PrimitiveType.TriangleStrip, 4, instances.Count);
    }

    /// <summary>The GPU instance data of one blob shadow or lamp halo.</summary>
    /// <param name="Parameters">A shadow's two radii, or a halo's colour and radius.</param>
    readonly record struct Instance(Vector3 Position, float Yaw, Vector4 Parameters)
    {
        public static readonly int[] AttributeSizes = [4, 4];
    }
}
