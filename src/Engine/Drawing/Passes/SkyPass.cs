using System.Numerics;

namespace Engine;

/// <summary>Torn paper behind everything, or one plain colour.</summary>
sealed class SkyPass : ViewPass
{
    [OutlivesRestart("compiled shaders stay good")] static Shader? shader;

    public override int Steps => 0;

    public override void Draw(View view)
    {
        view.World.Begin();
        Draw(view, isMirrored: false);
    }

    public static void Draw(View view, bool isMirrored)
    {
        var (camera, lens) = (view.Camera, view.Camera.HalfLens);
        var flip = new Vector3(1, isMirrored ? -1 : 1, 1);
        var values = ShaderValues.Global;
        values.Set("_CameraRight", camera.Object.Right * lens.X * flip);
        values.Set("_CameraUp", camera.Object.Up * lens.Y * flip);
        values.Set("_CameraAhead", camera.Object.Forward * flip);
        Gpu.DrawSolid();
        view.Fill(shader ??= View.Load("sky.frag"));
    }
}
