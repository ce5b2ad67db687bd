using System.Numerics;

namespace Engine;

/// <summary>Lets every camera draw its picture.</summary>
sealed class CameraPass : IRenderPass
{
    const int StrokesPerSecond = 3;             // the hand draws its lines anew, each time a little differently

    public void Draw()
    {
        ShowTime((float)Clock.UnscaledTime);
        BoneBuffer.Fill();
        foreach (var camera in Camera.Running) camera.Draw();
    }

    static void ShowTime(float time)
    {
        float stroke = MathF.Floor(time * StrokesPerSecond);
        ShaderValues.Global.Set("_UnscaledTime", time);
        ShaderValues.Global.Set("_Jitter", new Vector2(stroke * 0.37f % 1, stroke * 0.21f % 1));
    }
}
