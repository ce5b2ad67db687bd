using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Soft shadows below things, and the halos of lamps. They change the colour only, not the shapes that the ink follows.</summary>
sealed class SpotPass : ViewPass
{
    readonly record struct Spot(Vector3 Position, float Turn, Vector4 Look)
    {
        public static readonly int[] Layout = [4, 4];
    }

    readonly List<Spot> spots = [];
    readonly GpuBuffer buffer = new();
    readonly VertexLayout layout = new();
    Shader? shadows, halos;

    public override bool FollowsMotion => true;

    public override void Draw(View view)
    {
        view.World.Begin();
        Gpu.Gl.ColorMask(1, false, false, false, false);
        CollectShadows(view);
        Draw(shadows ??= Load(""), BlendingFactor.Zero, BlendingFactor.SrcColor);
        if (view.Share != Share.Moving)
        {
            CollectHalos(view);
            Draw(halos ??= Load("#define HALO"), BlendingFactor.OneMinusDstColor, BlendingFactor.One);    // light fills up what is missing to white
        }
        Gpu.Gl.ColorMask(1, true, true, true, true);
    }

    void CollectShadows(View view)
    {
        spots.Clear();
        foreach (var group in SoftSpots.All)
        {
            if (!view.Wants(group.Moves) || !view.Camera.Sees(group.Object)) continue;
            var place = group.Object.ToWorld;
            float turn = MathF.Atan2(place.M31, place.M33), size = place.Size;
            foreach (var spot in group.Items)
                spots.Add(new(Vector3.Transform(spot.Position, place), spot.Turn + turn, new(spot.Radius * size, 0, 0)));
        }
    }

    void CollectHalos(View view)
    {
        spots.Clear();
        float night = ShaderValues.Global.GetFloat("_NightFactor");
        foreach (var group in Lamps.All)
        {
            if (!view.Camera.Sees(group.Object)) continue;
            var place = group.Object.ToWorld;
            foreach (var lamp in group.Items)
                if (lamp.Halo > 0 && lamp.BurnsAt(night) is var light && (light > 0 || view.IsFirst))
                    spots.Add(new(Vector3.Transform(lamp.Position, place), 0, new(Paints.Get(lamp.Paint) * light, lamp.Halo * place.Size)));
        }
    }

    void Draw(Shader shader, BlendingFactor source, BlendingFactor target)
    {
        if (spots.Count == 0) return;
        buffer.Fill<Spot>(CollectionsMarshal.AsSpan(spots));
        layout.Add(buffer, 0, Spot.Layout, forEachInstance: true);
        Gpu.DrawThrough(source, target);
        shader.Use(null);
        Gpu.DrawBare(PrimitiveType.TriangleStrip, 4, spots.Count);
    }

    static Shader Load(string defines) => new(ShaderFamily.World + "spots.vert", ShaderFamily.World + "spots.frag", defines);
}
