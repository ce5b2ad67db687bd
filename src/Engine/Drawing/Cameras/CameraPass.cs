namespace Engine;

/// <summary>Lets every camera draw its picture.</summary>
sealed class CameraPass : IRenderPass
{
    public void Draw()
    {
        BoneBuffer.Fill();
        foreach (var camera in Camera.Running) camera.Render();
    }
}
