using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

// Time-sliced rendering for slow machines. The static objects are rendered into a double-buffered cache, one slice of
// the work per frame, so they refresh several times a second. Each frame copies the finished cache and redraws only the
// dirty rectangles around the dynamic objects.
sealed partial class RenderView
{
    const int MaxDirtyRectangles = 64;          // the length of the array in full-screen.vert
    const int MovingReflectionInterval = 8;     // images of a moving camera that share a reflection

    [OutlivesRestart(WorldShaders.StayValid)] static Shader? restoreShader;

    readonly List<DirtyRectangle> dirtyRectangles = [];
    StaticCache? frontCache;                    // complete, and shown
    StaticCache? backCache;                     // being rendered
    RenderTarget? backInkBuffer;                // separate, because the dynamic set uses InkBuffer between two slices
    RenderView? movingView;                     // for a moving camera, which makes the cache useless
    bool isForMovingCamera;
    Matrix4x4 lastViewProjection;
    int passIndex, sliceIndex;
    bool isCacheValid;

    /// <summary>
    /// Rendered pixels per output pixel on each axis while the camera moves. In software, half as many are drawn.
    /// </summary>
    static float MovingCameraScale => Gpu.IsSoftware ? 0.7f : 1;

    /// <summary>
    /// Whether the current image can afford the reflection in puddles. If the camera rests, the reflection has an image
    /// of its own. If it moves, several images share one, and none draws both that and the shadow map.
    /// </summary>
    bool HasTimeForReflection => isForMovingCamera
        ? reflection.Age > MovingReflectionInterval && shadowMapAge > 0
        : isCacheValid;

    /// <summary>
    /// The depth texture of the cached image of the static objects. Available only while their rendering is spread over
    /// several frames (time slicing).
    /// </summary>
    public Texture StaticDepth => frontCache!.Scene.DepthTexture!;

    /// <summary>
    /// Invalidates the cached image of the static objects, so that it is next rendered all at once instead of over
    /// several frames.
    /// </summary>
    public void InvalidateStaticCache()
    {
        passIndex = 0;
        sliceIndex = 0;
        isCacheValid = false;
    }

    void DrawTimeSliced()
    {
        // The very first image fills the cache, wherever the camera was before.
        var viewProjection = camera.ViewProjection;
        bool isFirstImage = frontCache is null || IsWarmingUp;
        bool hasCameraMoved = viewProjection != lastViewProjection && !isFirstImage;
        lastViewProjection = viewProjection;
        if (hasCameraMoved)
        {
            DrawWholeImage();
            return;
        }

        frontCache ??= CreateStaticCache();
        backCache ??= CreateStaticCache();
        backInkBuffer ??= new(SceneBuffer.Width, SceneBuffer.Height, isHighRange: Output.IsHighRange);
        while (!isCacheValid) DrawSlice(backCache, backInkBuffer);

        // The slice comes in between, so that its pixels are rasterized while the dynamic vertices are processed.
        RestoreStaticScene(frontCache);
        DrawSlice(backCache, backInkBuffer);
        foreach (var pass in Passes)
        {
            if (pass.DrawsDynamicSet) pass.Draw(this);
        }
        DrawSet = DrawSet.All;
    }

    void DrawWholeImage()
    {
        InvalidateStaticCache();
        movingView ??= new(camera) { IsWarmingUp = false, isForMovingCamera = true, reflection = reflection };
        movingView.BeginImage(MovingCameraScale);
        movingView.DrawAllPasses();
    }

    StaticCache CreateStaticCache()
    {
        var (width, height) = (SceneBuffer.Width, SceneBuffer.Height);
        var output = new RenderTarget(width, height, isHighRange: Output.IsHighRange);
        return new(CreateSceneBuffer(width, height), CreateProxyShadowBuffer(), output);
    }

    /// <summary>
    /// Renders this frame's share of the static objects into a double-buffered image cache, and swaps the buffers when
    /// the image is complete.
    /// </summary>
    void DrawSlice(StaticCache cache, RenderTarget inkBuffer)
    {
        if (passIndex == 0) cache.LineJitter = ShaderValues.Global.GetVector("_Jitter");

        var saved = (SceneBuffer, ProxyShadowBuffer, InkBuffer, Output, DrawSet, LineJitter);
        SceneBuffer = cache.Scene;
        ProxyShadowBuffer = cache.ProxyShadows;
        InkBuffer = inkBuffer;
        Output = cache.Output;
        DrawSet = DrawSet.Static;
        LineJitter = cache.LineJitter;
        RunPassesOfSlice();
        (SceneBuffer, ProxyShadowBuffer, InkBuffer, Output, DrawSet, LineJitter) = saved;

        if (passIndex < Passes.Length) return;

        passIndex = 0;
        isCacheValid = true;
        (frontCache, backCache) = (backCache, frontCache);
    }

    /// <summary>
    /// Does one frame's share of a render that is spread over several frames: the render passes that need no frame of
    /// their own, then one stripe of the next pass.
    /// </summary>
    void RunPassesOfSlice()
    {
        while (passIndex < Passes.Length)
        {
            var pass = Passes[passIndex];

            // An invalid cache is filled within one frame, where stripes would only repeat the vertex work.
            int stripeCount = isCacheValid ? pass.SliceCount : 1;
            if (stripeCount > 1) ScissorToStripe(stripeCount);
            pass.Draw(this);
            Gpu.Gl.Disable(EnableCap.ScissorTest);

            sliceIndex++;
            if (sliceIndex >= stripeCount)
            {
                passIndex++;
                sliceIndex = 0;
            }

            if (pass.SliceCount > 0) return;
        }
    }

    void ScissorToStripe(int stripeCount)
    {
        int bottom = SceneBuffer.Height * sliceIndex / stripeCount;
        int top = SceneBuffer.Height * (sliceIndex + 1) / stripeCount;
        Gpu.Gl.Enable(EnableCap.ScissorTest);
        Gpu.Gl.Scissor(0, bottom, (uint)SceneBuffer.Width, (uint)(top - bottom));
    }

    /// <summary>
    /// Copies the cached static image to the output, and the cached scene buffer into the dirty rectangles, which
    /// prepares the frame for drawing the dynamic objects.
    /// </summary>
    void RestoreStaticScene(StaticCache cache)
    {
        cache.Output.CopyTo(Output);
        FindDirtyRectangles();
        DrawSet = DrawSet.Dynamic;
        LineJitter = cache.LineJitter;

        restoreShader ??= WorldShaders.LoadFullScreen("restore-static.frag");
        SceneBuffer.Begin();
        Gpu.SetOpaqueState();
        Gpu.Gl.DepthFunc(DepthFunction.Always);
        SetSceneTextures(cache.Scene);
        DrawFullScreen(restoreShader, margin: 2 * InkRadius + AntiAliasingPass.GetSampleRadius(this));
        Gpu.Gl.DepthFunc(DepthFunction.Lequal);
    }

    void FindDirtyRectangles()
    {
        dirtyRectangles.Clear();
        foreach (var renderer in Renderer.All)
        {
            bool isRedrawn = renderer.IsDynamic && renderer.IsVisible && camera.IncludesLayerOf(renderer.Object);
            if (isRedrawn) AddDirtyRectangle(renderer.Bounds);
        }

        foreach (var shadows in BlobShadowGroup.All)
        {
            if (shadows.IsDynamic && camera.IncludesLayerOf(shadows.Object)) AddDirtyRectangle(shadows.Bounds);
        }
    }

    /// <summary>
    /// Adds the dirty rectangle of a bounding box. Rectangles are merged if their union has no more area than both
    /// together, or if the list is full.
    /// </summary>
    void AddDirtyRectangle(in Bounds bounds)
    {
        var added = DirtyRectangle.FromBounds(bounds, lastViewProjection, SceneBuffer.Width, SceneBuffer.Height);
        if (added.IsEmpty) return;

        for (int i = dirtyRectangles.Count - 1; i >= 0; i--)
        {
            var union = added.Union(dirtyRectangles[i]);
            bool isWasteful = union.Area > added.Area + dirtyRectangles[i].Area;
            if (isWasteful && dirtyRectangles.Count < MaxDirtyRectangles) continue;

            added = union;
            dirtyRectangles.RemoveAt(i);
        }
        dirtyRectangles.Add(added);
    }

    void DrawDirtyRectangles(Shader shader, float margin)
    {
        if (dirtyRectangles.Count == 0) return;

        Span<Vector4> uvRects = stackalloc Vector4[dirtyRectangles.Count];
        var size = new Vector4(SceneBuffer.Width, SceneBuffer.Height, SceneBuffer.Width, SceneBuffer.Height);
        for (int i = 0; i < uvRects.Length; i++)
        {
            var (left, bottom, right, top) = dirtyRectangles[i];
            uvRects[i] = Vector4.Round(new(left - margin, bottom - margin, right + margin, top + margin)) / size;
        }

        shader.Set("dirtyRectangles", MemoryMarshal.Cast<Vector4, float>(uvRects));
        Gpu.DrawProcedural(PrimitiveType.Triangles, 6 * uvRects.Length);
    }

    void ReleaseTimeSlicingTargets()
    {
        frontCache?.ReleaseTargets();
        backCache?.ReleaseTargets();
        backInkBuffer?.Dispose();
        movingView?.ReleaseTargets();

        frontCache = null;
        backCache = null;
        backInkBuffer = null;
        movingView = null;
        InvalidateStaticCache();
    }

    /// <summary>A cached render of the static objects, before and after post-processing.</summary>
    sealed record StaticCache(RenderTarget Scene, RenderTarget ProxyShadows, RenderTarget Output)
    {
        // All stripes and dirty rectangles of one image use the same jitter, or their borders would show.
        public Vector4 LineJitter;

        public void ReleaseTargets()
        {
            Scene.Dispose();
            ProxyShadows.Dispose();
            Output.Dispose();
        }
    }
}
