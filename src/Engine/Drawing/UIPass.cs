using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws all canvases over the finished picture. They are painted anew only when something on them changed.</summary>
sealed class UIPass
{
    readonly GpuBuffer buffer = new();
    readonly VertexLayout layout = new();
    readonly UIBatcher painter = new();
    Shader? shader;
    int generation = -1;

    public void Draw()
    {
        if (Canvas.NeedsRedraw || painter.IsMoving || generation != Atlas.Generation) Paint();
        if (painter.Batches.Count == 0) return;
        shader ??= new("engine/shaders/interface.vert", "engine/shaders/interface.frag");
        RenderTarget.Window.Begin();
        Gpu.SetFullScreenState();
        Gpu.SetBlend(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        shader.Use();
        foreach (var batch in painter.Batches)
        {
            shader.Set("toPicture", batch.Canvas.PixelsToClipSpace);
            shader.Set("light", batch.Canvas is WorldCanvas && ShaderValues.Global.Has("_AmbientTintUI") ? ShaderValues.Global.GetColour("_AmbientTintUI") : Colour.White);
            for (int i = 0; i < UIBatcher.TexturesPerBatch; i++) shader.Set("pictures", painter.TextureOf(batch, i), i);
            layout.SetAttributes(buffer, 0, UIQuad.AttributeSizes, forEachInstance: true, first: batch.Start);
            Gpu.DrawProcedural(PrimitiveType.TriangleStrip, 4, batch.Count);
        }
    }

    void Paint()
    {
        Atlas.EvictLargeTextures();
        for (int tries = 0; tries == 0 || tries < 3 && generation != Atlas.Generation; tries++)      // a full atlas begins anew, in the midst of it
        {
            generation = Atlas.Generation;
            Canvas.NeedsRedraw = false;
            painter.Build(Canvas.All);
        }
        buffer.Upload(painter.Quads);
    }
}
