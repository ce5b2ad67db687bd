using System.Numerics;

namespace Engine;

/// <summary>Fills the background with the procedural sky, or with the camera's background colour.</summary>
sealed class SkyPass : RenderPass
{
    [OutlivesRestart(WorldShaders.StayValid)] static Shader? shader;

    public override int SliceCount => 0;

    public override void Draw(RenderView view)
    {
        view.SceneBuffer.Begin();
        DrawSky(view, isReflected: false);
    }

    /// <summary>Draws the sky at the far plane of the bound render target, upside down for a reflection.</summary>
    public static void DrawSky(RenderView view, bool isReflected)
    {
        var camera = view.Camera.Object;
        var halfViewSize = view.Camera.HalfViewSize;
        var flip = new Vector3(1, isReflected ? -1 : 1, 1);

        var values = ShaderValues.Global;
        values.Set("_CameraRight", camera.Right * halfViewSize.X * flip);
        values.Set("_CameraUp", camera.Up * halfViewSize.Y * flip);
        values.Set("_CameraForward", camera.Forward * flip);

        shader ??= WorldShaders.LoadFullScreen("sky.frag");
        Gpu.SetOpaqueState();
        view.DrawFullScreen(shader);
    }
}
