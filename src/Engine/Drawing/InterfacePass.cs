using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws all canvases over the finished picture. They are painted anew only when something on them changed.</summary>
sealed class InterfacePass : IRenderPass
{
    readonly Shader shader = new(Source("interface.vert"), Source("interface.frag"));
    readonly QuadBuffer buffer = new();
    readonly Painter painter = new();
    int generation = -1;

    public void Draw()
    {
        if (Canvas.AreOutdated || painter.IsMoving || generation != Atlas.Generation) Paint();
        if (painter.Batches.Count == 0) return;
        var gl = Gpu.Gl;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Viewport(0, 0, (uint)Screen.Size.X, (uint)Screen.Size.Y);
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        shader.Use();
        shader.Set("toScreen", Matrix4x4.CreateScale(2 / Screen.Size.X, 2 / Screen.Size.Y, 1) * Matrix4x4.CreateTranslation(-1, -1, 0));
        foreach (var batch in painter.Batches)
        {
            shader.Set("picture", batch.Texture);
            buffer.Draw(batch.Start, batch.Count);
        }
        gl.Disable(EnableCap.Blend);
    }

    void Paint()
    {
        do
        {
            generation = Atlas.Generation;
            Canvas.AreOutdated = false;
            painter.Paint(Canvas.All);
        }
        while (generation != Atlas.Generation);         // the atlas was full and began anew: what was painted before is gone
        buffer.Fill(painter.Quads);
    }

    static string Source(string file) => Path.Combine(AppContext.BaseDirectory, "engine", "shaders", file);
}
