using System.Numerics;

namespace Engine;

/// <summary>Torn paper behind everything, or one plain colour.</summary>
sealed class SkyPass : RenderPass
{
    [OutlivesRestart("compiled shaders stay good")] static Shader? shader;

    public override int SliceCount => 0;

    public override void Draw(RenderView view)
    {
        view.SceneBuffer.Begin();
        Draw(view, isMirrored: false);
    }

    public static void Draw(RenderView view, bool isMirrored)
    {
        var (camera, lens) = (view.Camera, view.Camera.HalfViewSize);
        var flip = new Vector3(1, isMirrored ? -1 : 1, 1);
        var values = ShaderValues.Global;
        values.Set("_CameraRight", camera.Object.Right * lens.X * flip);
        values.Set("_CameraUp", camera.Object.Up * lens.Y * flip);
        values.Set("_CameraAhead", camera.Object.Forward * flip);
        Gpu.SetOpaqueState();
        view.DrawFullScreen(shader ??= RenderView.LoadFullScreenShader("sky.frag"));
    }
}
