using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Draws all UI canvases over the rendered world, with one instanced draw call per batch. The quads are rebuilt only
/// when something on a canvas has changed.
/// </summary>
sealed class UIPass
{
    readonly GpuBuffer buffer = new();
    readonly VertexLayout layout = new();
    readonly UIBatcher batcher = new();
    Shader? shader;

    public void Draw()
    {
        if (batcher.Queue.Collect()) Canvas.NeedsRedraw = true;
        if (Canvas.NeedsRedraw || batcher.IsMoving) RebuildQuads();
        if (batcher.Batches.Count == 0) return;

        int textureCount = UIBatcher.TexturesPerBatch;
        shader ??= new("engine/shaders/ui.vert", "engine/shaders/ui.frag", $"#define TEXTURE_COUNT {textureCount}");
        RenderTarget.Window.Begin();
        Gpu.SetFullScreenState();
        Gpu.SetBlend(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        shader.Use();
        shader.Set("screenSize", Screen.Size);

        foreach (var batch in batcher.Batches)
        {
            for (int i = 0; i < textureCount; i++) shader.Set("textures", batcher.TextureOf(batch, i), i);
            layout.SetAttributes(buffer, 0, UIQuad.AttributeSizes, isPerInstance: true, firstElement: batch.Start);
            Gpu.DrawProcedural(PrimitiveType.TriangleStrip, 4, batch.Count);
        }
    }

    void RebuildQuads()
    {
        Canvas.NeedsRedraw = false;
        Atlas.BeginBuild();
        batcher.Build(Canvas.All);
        buffer.Upload(batcher.Quads);
    }
}
