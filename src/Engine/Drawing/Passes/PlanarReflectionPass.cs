using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The world upside down, for the puddles of a rainy day.</summary>
sealed class PlanarReflectionPass : RenderPass
{
    public override int SliceCount => 0;

    public override void Draw(RenderView view)
    {
        if (!ShaderValues.Global.Has("IS_RAINING_ON")) return;
        view.ReflectionBuffer.Begin(Colour.Clear);
        Gpu.SetOpaqueState();
        if (view.Quality.ReflectionDownscale > 0)
        {
            Gpu.Gl.Enable(EnableCap.ClipDistance0);
            Gpu.Gl.FrontFace(FrontFaceDirection.Ccw);
            view.DrawScene(isMirrored: true);
            Gpu.Gl.FrontFace(FrontFaceDirection.CW);
            Gpu.Gl.Disable(EnableCap.ClipDistance0);
        }
        SkyPass.Draw(view, isMirrored: true);
    }
}
