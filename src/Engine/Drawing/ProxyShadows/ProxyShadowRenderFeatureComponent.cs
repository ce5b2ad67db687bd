using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Draws the soft shadows of one light for one camera. A compute shader first sorts the proxy shapes into the screen
/// tiles that their shadows may reach, so that each pixel tests only a few of them.
/// </summary>
sealed class ProxyShadowRenderFeatureComponent(Camera camera) : IDisposable
{
    const int TileSize = 32;                    // pixels at the reduced resolution; also in proxy-shadow.glsl
    const int BytesPerTile = 2 * sizeof(uint);

    [OutlivesRestart(WorldShaders.StayValid)] static Shader? tilingShader, shadingShader, upscalingShader;

    readonly ProxyShadowList shapes = new();
    readonly GpuBuffer shapeBuffer = new(), counterBuffer = new(), indexBuffer = new(), tileBuffer = new();
    RenderTarget reducedTarget = new(1, 1);
    (int Width, int Height) tileCount;
    int tileCapacity;                           // of the buffers

    public Camera Camera => camera;

    public required ShadowLight Light { get; set; }

    /// <summary>The frame in which the renderer was last used.</summary>
    public long LastFrame { get; private set; }

    /// <summary>Multiplies the shadows into the view's shadow texture.</summary>
    public void Draw(RenderView view)
    {
        LastFrame = Clock.Frame;
        Resize(view);

        var light = Light.GetLight(ProxyShadowRendererFeature.LightAngle, ProxyShadowRendererFeature.Algorithm);
        shapes.Update(camera, light, view.ProxyShadowQuality);
        if (shapes.Count == 0) return;

        SetUniforms(view, light);
        SortIntoTiles();
        Shade(view);
        Upscale(view);
    }

    public void Dispose()
    {
        shapeBuffer.Release();
        counterBuffer.Release();
        indexBuffer.Release();
        tileBuffer.Release();
        reducedTarget.Dispose();
    }

    static int DivideRoundingUp(int value, int divisor) => (value + divisor - 1) / divisor;

    void Resize(RenderView view)
    {
        int width = DivideRoundingUp(view.ProxyShadowBuffer.Width, view.Quality.ProxyShadowDownscale);
        int height = DivideRoundingUp(view.ProxyShadowBuffer.Height, view.Quality.ProxyShadowDownscale);
        if ((reducedTarget.Width, reducedTarget.Height) == (width, height)) return;

        reducedTarget.Dispose();
        reducedTarget = new(width, height, isHighRange: true);

        var newTileCount = (DivideRoundingUp(width, TileSize), DivideRoundingUp(height, TileSize));
        if (newTileCount == tileCount) return;

        tileCount = newTileCount;
        int count = tileCount.Width * tileCount.Height;
        if (!ProxyShadowRendererFeature.OnlyIncreaseResizableBuffers || count > tileCapacity) ResizeBuffers(count);
    }

    void ResizeBuffers(int newTileCapacity)
    {
        tileCapacity = newTileCapacity;
        int indexBytes = tileCapacity * ProxyShadowList.MaxShapes * sizeof(uint);
        int tileBytes = tileCapacity * BytesPerTile;
        indexBuffer.Clear(indexBytes);
        tileBuffer.Clear(tileBytes);

        if (!ProxyShadowRendererFeature.DebugMessages) return;
        Log.Message($"[ProxyShadow] Created light index buffer with a size of {indexBytes} bytes");
        Log.Message($"[ProxyShadow] Created light grid buffer with a size of {tileBytes} bytes");
    }

    void SetUniforms(RenderView view, in ProxyShadowLight light)
    {
        Matrix4x4.Invert(camera.ViewProjection, out var clipToWorld);

        var lightVector = light.Position is { } position ? new Vector4(position, 1) : new(-light.Forward, 0);

        var values = ShaderValues.Global;
        values.Set("_ClipToWorld", clipToWorld);
        values.Set("_ProxyShadowLight", lightVector);
        values.Set("_ProxyShadowRange", Light.Range);
        values.Set("_ProxyShadowAngle", MathF.PI / 2 / light.Ratio);
        values.Set("_ProxyShadowStrength", ProxyShadowRendererFeature.ShadowStrength * Light.Intensity);
        values.Set("_ProxyShadowSize", new Vector2(reducedTarget.Width, reducedTarget.Height));
        values.Set("_ProxyShadowTiles", tileCount.Width);
        values.Set("_ProxyShadowIsIndirect", light.IsIndirect ? 1 : 0);
        RenderView.SetSceneTextures(view.SceneBuffer);
    }

    /// <summary>Lists for each screen tile the shapes whose shadows may reach what is seen in it.</summary>
    void SortIntoTiles()
    {
        shapeBuffer.Upload(shapes.Entries);
        counterBuffer.Upload<uint>([0]);

        shapeBuffer.BindStorage(0);
        indexBuffer.BindStorage(1);
        tileBuffer.BindStorage(2);
        counterBuffer.BindStorage(3);

        tilingShader ??= WorldShaders.LoadCompute("proxy-shadow-tiles.comp");
        tilingShader.Use(null);
        Gpu.Gl.DispatchCompute((uint)tileCount.Width, (uint)tileCount.Height, 1);
        Gpu.Gl.MemoryBarrier(MemoryBarrierMask.ShaderStorageBarrierBit);
    }

    void Shade(RenderView view)
    {
        shadingShader ??= WorldShaders.LoadFullScreen("proxy-shadow.frag", readsStorageBuffers: true);
        reducedTarget.Begin();
        Gpu.SetFullScreenState();
        view.DrawFullScreen(shadingShader);
    }

    void Upscale(RenderView view)
    {
        upscalingShader ??= WorldShaders.LoadFullScreen("proxy-shadow-upscale.frag");
        ShaderValues.Global.Set("_SourceTex", reducedTarget.ColourTextures[0]);
        view.ProxyShadowBuffer.Begin();
        Gpu.SetFullScreenState();
        Gpu.SetBlend(BlendingFactor.Zero, BlendingFactor.SrcColor);         // multiply
        view.DrawFullScreen(upscalingShader);
    }
}
