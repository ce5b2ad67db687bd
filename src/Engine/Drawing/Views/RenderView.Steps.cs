using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The way for slow machines. The world without what moves is painted beside the picture, a step in each frame, and shown
/// when it is complete, several times a second. Every frame copies it and draws only what moves, with ink only there.
/// </summary>
sealed partial class RenderView
{
    /// <summary>The world without what moves, before the ink and when finished.</summary>
    sealed record Backdrop(RenderTarget World, RenderTarget Finished)
    {
        public Vector4 Jitter;                  // the same for all its stripes and patches, or their borders would show
    }

    const int MostPatches = 16;                 // the shader knows this number
    const float HastyScale = 0.7f;

    [OutlivesRestart("compiled shaders stay good")] static Shader? restore;

    readonly List<DirtyRectangle> patches = [];
    Backdrop? shown, next;
    RenderTarget? nextDraft;                    // of its own, as what moves is inked in between
    RenderView? hasty;                                // while the camera moves all is new in every frame, and there is time for half the dots
    Matrix4x4 paintedFrom;
    int pass, stripe;
    bool isComplete;

    /// <summary>Of the world without what moves.</summary>
    public Texture StaticDepth => shown!.World.DepthTexture!;

    /// <summary>The next frame paints all steps.</summary>
    public void InvalidateStaticCache() => (pass, stripe, isComplete) = (0, 0, false);

    void DrawInSteps()
    {
        var from = camera.ViewProjection;
        bool isHasty = from != paintedFrom && shown is not null;            // the first picture can be painted in steps at once
        paintedFrom = from;
        if (isHasty)
        {
            InvalidateStaticCache();
            hasty ??= new(camera) { IsWarmingUp = false };
            hasty.Prepare(HastyScale);
            hasty.DrawAll();
            return;
        }
        shown ??= NewBackdrop();
        next ??= NewBackdrop();
        nextDraft ??= new(SceneBuffer.Width, SceneBuffer.Height);
        while (!isComplete) PaintStep(next, nextDraft);
        Restore(shown);
        PaintStep(next, nextDraft);             // in between: its dots are painted while the corners of the people are placed
        foreach (var pass in Passes)
            if (pass.DrawsDynamicSet) pass.Draw(this);
        DrawSet = DrawSet.All;
    }

    Backdrop NewBackdrop() => new(new(SceneBuffer.Width, SceneBuffer.Height, colours: 2, depth: true), new(SceneBuffer.Width, SceneBuffer.Height));

    /// <summary>One frame's share of the work: some quick passes, or a stripe of a long one.</summary>
    void PaintStep(Backdrop backdrop, RenderTarget draft)
    {
        if (pass == 0) backdrop.Jitter = ShaderValues.Global.GetVector("_Jitter");
        var present = (SceneBuffer, InkBuffer, Output, DrawSet, LineJitter);
        (SceneBuffer, InkBuffer, Output, DrawSet, LineJitter) = (backdrop.World, draft, backdrop.Finished, DrawSet.Static, backdrop.Jitter);
        int steps;
        do
        {
            steps = Passes[pass].SliceCount;
            if (steps > 1) CutStripe(steps);
            Passes[pass].Draw(this);
            Gpu.Gl.Disable(EnableCap.ScissorTest);
            if (++stripe >= steps) (pass, stripe) = (pass + 1, 0);
        }
        while (steps == 0 && pass < Passes.Length);
        (SceneBuffer, InkBuffer, Output, DrawSet, LineJitter) = present;
        if (pass < Passes.Length) return;
        (pass, isComplete) = (0, true);
        (shown, next) = (next, shown);
    }

    /// <summary>Wipes off what moved in the last frame.</summary>
    void Restore(Backdrop from)
    {
        from.Finished.CopyTo(Output);
        FindPatches();
        (DrawSet, LineJitter) = (DrawSet.Dynamic, from.Jitter);
        SceneBuffer.Begin();
        Gpu.SetOpaqueState();
        Gpu.Gl.DepthFunc(DepthFunction.Always);
        SetSceneTextures(from.World);
        DrawFullScreen(restore ??= LoadFullScreenShader("restore.frag"), 2 * InkRadius + AntiAliasingPass.GetSampleRadius(this));
        Gpu.Gl.DepthFunc(DepthFunction.Lequal);
    }

    void FindPatches()
    {
        patches.Clear();
        foreach (var renderer in Renderer.All)
            if (renderer.IsDynamic && renderer.IsVisible && camera.IncludesLayerOf(renderer.Object)) AddPatch(renderer.Bounds);
        foreach (var spots in BlobShadowGroup.All)
            if (spots.IsDynamic && camera.IncludesLayerOf(spots.Object)) AddPatch(spots.Bounds);
    }

    /// <summary>Neighbours that would be drawn twice where they overlap become one.</summary>
    void AddPatch(in Bounds bounds)
    {
        if (DirtyRectangle.FromBounds(bounds, paintedFrom, SceneBuffer.Width, SceneBuffer.Height) is not { IsEmpty: false } patch) return;
        for (int i = patches.Count - 1; i >= 0; i--)
        {
            var both = patch.Union(patches[i]);
            if (both.Area > patch.Area + patches[i].Area && patches.Count < MostPatches) continue;
            patch = both;
            patches.RemoveAt(i);
        }
        patches.Add(patch);
    }

    void FillPatches(Shader shader, float margin)
    {
        if (patches.Count == 0) return;
        Span<Vector4> corners = stackalloc Vector4[patches.Count];
        var size = new Vector4(SceneBuffer.Width, SceneBuffer.Height, SceneBuffer.Width, SceneBuffer.Height);
        for (int i = 0; i < corners.Length; i++)
            corners[i] = Vector4.Round(new(patches[i].Left - margin, patches[i].Bottom - margin, patches[i].Right + margin, patches[i].Top + margin)) / size;
        shader.Set("patches", MemoryMarshal.Cast<Vector4, float>(corners));
        Gpu.DrawProcedural(PrimitiveType.Triangles, 6 * corners.Length);
    }

    /// <summary>Lets drawing change only some rows of the picture.</summary>
    void CutStripe(int stripes)
    {
        int bottom = SceneBuffer.Height * stripe / stripes, top = SceneBuffer.Height * (stripe + 1) / stripes;
        Gpu.Gl.Enable(EnableCap.ScissorTest);
        Gpu.Gl.Scissor(0, bottom, (uint)SceneBuffer.Width, (uint)(top - bottom));
    }
}
