using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Renders the planar reflection for puddles while it rains: the scene mirrored at the ground plane.</summary>
sealed class PlanarReflectionPass : RenderPass
{
    public override int SliceCount => IsRaining ? 1 : 0;

    static bool IsRaining => ShaderValues.Global.Has("IS_RAINING_ON");

    public override void Draw(RenderView view)
    {
        if (!IsRaining || !view.TryBeginReflectionUpdate()) return;

        view.ReflectionBuffer.Begin(Colour.Clear);
        Gpu.SetOpaqueState();
        if (view.Quality.ReflectionDownscale > 0)
        {
            Gpu.Gl.Enable(EnableCap.ClipDistance0);
            Gpu.Gl.FrontFace(FrontFaceDirection.Ccw);       // mirroring reverses the winding order
            view.DrawReflectedScene();
            Gpu.Gl.FrontFace(FrontFaceDirection.CW);
            Gpu.Gl.Disable(EnableCap.ClipDistance0);
        }

        SkyPass.DrawSky(view, isReflected: true);
        view.ShowReflection();
    }
}
