using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The world upside down, for the puddles of a rainy day.</summary>
sealed class MirrorPass : ViewPass
{
    public override int Steps => 0;

    public override void Draw(View view)
    {
        if (!ShaderValues.Global.Has("IS_RAINING_ON")) return;
        view.Mirror.Begin(Colour.Clear);
        Gpu.DrawSolid();
        if (view.Quality.Mirror > 0)
        {
            Gpu.Gl.Enable(EnableCap.ClipDistance0);
            Gpu.Gl.FrontFace(FrontFaceDirection.Ccw);
            view.DrawWorld(isMirrored: true);
            Gpu.Gl.FrontFace(FrontFaceDirection.CW);
            Gpu.Gl.Disable(EnableCap.ClipDistance0);
        }
        SkyPass.Draw(view, isMirrored: true);
    }
}
