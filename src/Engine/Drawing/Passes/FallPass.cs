using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Rain, snow or leaves. Drawn before the ink they also dim the lines behind them. Where the picture is painted in steps
/// there is no such moment, and they lie over the finished one.
/// </summary>
sealed class FallPass(bool isOverInk) : ViewPass
{
    [OutlivesRestart("compiled shaders stay good")] static Shader? shader;

    public override int Steps => 0;
    public override bool FollowsMotion => isOverInk;

    public override void Draw(View view)
    {
        var values = ShaderValues.Global;
        int count = (int)(values.GetFloat("_FallCount") * values.GetFloat("_WeatherDensity"));
        if (count <= 0 || view.Share != (isOverInk ? Share.Moving : Share.All)) return;
        (isOverInk ? view.Output : view.World).Begin();
        var camera = view.Camera;
        values.Set("_FallCentre", Vector3.Lerp(camera.Object.Position, camera.FocusPoint, 0.75f) with { Y = -0.2f });
        values.Set("_View", camera.View);
        values.Set("_ViewProjection", camera.ToPicture);
        shader ??= new(ShaderFamily.World + "fall.vert", ShaderFamily.World + "fall.frag");
        shader.Use(null);
        Gpu.DrawThrough(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha);
        Gpu.Gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.OneMinusSrcAlpha);
        if (isOverInk) Gpu.Gl.Disable(EnableCap.DepthTest); else Gpu.Gl.ColorMask(1, false, false, false, true);
        VertexLayout.Empty.Use();
        Gpu.DrawBare(PrimitiveType.TriangleStrip, 4, count);
        Gpu.Gl.ColorMask(1, true, true, true, true);
    }
}
