using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Draws all UI canvases over the rendered world, with one instanced draw call per batch. The quads are rebuilt only
/// when something on a canvas has changed.
/// </summary>
sealed class UIPass
{
    const int MaxBuildAttempts = 3;

    readonly GpuBuffer buffer = new();
    readonly VertexLayout layout = new();
    readonly UIBatcher batcher = new();
    Shader? shader;
    int atlasGeneration = -1;

    public void Draw()
    {
        if (batcher.Queue.Collect()) Canvas.NeedsRedraw = true;
        if (Canvas.NeedsRedraw || batcher.IsMoving || atlasGeneration != Atlas.Generation) RebuildQuads();
        if (batcher.Batches.Count == 0) return;

        int textureCount = UIBatcher.TexturesPerBatch;
        shader ??= new("engine/shaders/ui.vert", "engine/shaders/ui.frag", $"#define TEXTURE_COUNT {textureCount}");
        RenderTarget.Window.Begin();
        Gpu.SetFullScreenState();
        Gpu.SetBlend(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        shader.Use();

        foreach (var batch in batcher.Batches)
        {
            shader.Set("canvasToClip", batch.Canvas.PixelsToClipSpace);
            shader.Set("ambientTint", GetAmbientTint(batch.Canvas));
            for (int i = 0; i < textureCount; i++) shader.Set("textures", batcher.TextureOf(batch, i), i);
            layout.SetAttributes(buffer, 0, UIQuad.AttributeSizes, isPerInstance: true, firstElement: batch.Start);
            Gpu.DrawProcedural(PrimitiveType.TriangleStrip, 4, batch.Count);
        }
    }

    static Colour GetAmbientTint(Canvas canvas)
    {
        bool isLit = canvas is WorldCanvas && ShaderValues.Global.Has("_AmbientTintUI");
        return isLit ? ShaderValues.Global.GetColour("_AmbientTintUI") : Colour.White;
    }

    void RebuildQuads()
    {
        Atlas.EvictLargeTextures();

        // If the atlas fills up and is cleared during a build, the quads built before that have stale regions.
        for (int attempt = 0; attempt < MaxBuildAttempts; attempt++)
        {
            atlasGeneration = Atlas.Generation;
            Canvas.NeedsRedraw = false;
            batcher.Build(Canvas.All);
            if (atlasGeneration == Atlas.Generation) break;
        }

        buffer.Upload(batcher.Quads);
    }
}
