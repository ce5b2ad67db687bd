using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The way for slow machines. The world without what moves is painted beside the picture, a step in each frame, and shown
/// when it is complete, several times a second. Every frame copies it and draws only what moves, with ink only there.
/// </summary>
sealed partial class View
{
    /// <summary>The world without what moves, before the ink and when finished.</summary>
    sealed record Backdrop(RenderTarget World, RenderTarget Finished)
    {
        public Vector4 Jitter;                  // the same for all its stripes and patches, or their borders would show
    }

    const int MostPatches = 16;                 // the shader knows this number
    const float HastyScale = 0.7f;

    [OutlivesRestart("compiled shaders stay good")] static Shader? restore;

    readonly List<Patch> patches = [];
    Backdrop? shown, next;
    RenderTarget? nextDraft;                    // of its own, as what moves is inked in between
    View? hasty;                                // while the camera moves all is new in every frame, and there is time for half the dots
    Matrix4x4 paintedFrom;
    int pass, stripe;
    bool isComplete;

    /// <summary>Of the world without what moves.</summary>
    public Texture StillDepth => shown!.World.Depth!;

    /// <summary>The next frame paints all steps.</summary>
    public void ForgetSteps() => (pass, stripe, isComplete) = (0, 0, false);

    void DrawInSteps()
    {
        var from = camera.ToPicture;
        bool isHasty = from != paintedFrom && shown is not null;            // the first picture can be painted in steps at once
        paintedFrom = from;
        if (isHasty)
        {
            ForgetSteps();
            hasty ??= new(camera) { IsFirst = false };
            hasty.Prepare(HastyScale);
            hasty.DrawAll();
            return;
        }
        shown ??= NewBackdrop();
        next ??= NewBackdrop();
        nextDraft ??= new(World.Width, World.Height);
        while (!isComplete) PaintStep(next, nextDraft);
        Restore(shown);
        PaintStep(next, nextDraft);             // in between: its dots are painted while the corners of the people are placed
        foreach (var pass in Passes)
            if (pass.FollowsMotion) pass.Draw(this);
        Share = Share.All;
    }

    Backdrop NewBackdrop() => new(new(World.Width, World.Height, colours: 2, depth: true), new(World.Width, World.Height));

    /// <summary>One frame's share of the work: some quick passes, or a stripe of a long one.</summary>
    void PaintStep(Backdrop backdrop, RenderTarget draft)
    {
        if (pass == 0) backdrop.Jitter = ShaderValues.Global.GetVector("_Jitter");
        var present = (World, Draft, Output, Share, Jitter);
        (World, Draft, Output, Share, Jitter) = (backdrop.World, draft, backdrop.Finished, Share.Still, backdrop.Jitter);
        int steps;
        do
        {
            steps = Passes[pass].Steps;
            if (steps > 1) CutStripe(steps);
            Passes[pass].Draw(this);
            Gpu.Gl.Disable(EnableCap.ScissorTest);
            if (++stripe >= steps) (pass, stripe) = (pass + 1, 0);
        }
        while (steps == 0 && pass < Passes.Length);
        (World, Draft, Output, Share, Jitter) = present;
        if (pass < Passes.Length) return;
        (pass, isComplete) = (0, true);
        (shown, next) = (next, shown);
    }

    /// <summary>Wipes off what moved in the last frame.</summary>
    void Restore(Backdrop from)
    {
        from.Finished.CopyTo(Output);
        FindPatches();
        (Share, Jitter) = (Share.Moving, from.Jitter);
        World.Begin();
        Gpu.DrawSolid();
        Gpu.Gl.DepthFunc(DepthFunction.Always);
        ShowLayers(from.World);
        Fill(restore ??= Load("restore.frag"), 2 * InkReach + SmoothPass.ReachOf(this));
        Gpu.Gl.DepthFunc(DepthFunction.Lequal);
    }

    void FindPatches()
    {
        patches.Clear();
        foreach (var renderer in Renderer.All)
            if (renderer.Moves && renderer.IsVisible && camera.Sees(renderer.Object)) AddPatch(renderer.Bounds);
        foreach (var spots in SoftSpots.All)
            if (spots.Moves && camera.Sees(spots.Object)) AddPatch(spots.Bounds);
    }

    /// <summary>Neighbours that would be drawn twice where they overlap become one.</summary>
    void AddPatch(in Bounds bounds)
    {
        if (Patch.Of(bounds, paintedFrom, World.Width, World.Height) is not { IsEmpty: false } patch) return;
        for (int i = patches.Count - 1; i >= 0; i--)
        {
            var both = patch.With(patches[i]);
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
        var size = new Vector4(World.Width, World.Height, World.Width, World.Height);
        for (int i = 0; i < corners.Length; i++)
            corners[i] = Vector4.Round(new(patches[i].Left - margin, patches[i].Bottom - margin, patches[i].Right + margin, patches[i].Top + margin)) / size;
        shader.Set("patches", MemoryMarshal.Cast<Vector4, float>(corners));
        Gpu.DrawBare(PrimitiveType.Triangles, 6 * corners.Length);
    }

    /// <summary>Lets drawing change only some rows of the picture.</summary>
    void CutStripe(int stripes)
    {
        int bottom = World.Height * stripe / stripes, top = World.Height * (stripe + 1) / stripes;
        Gpu.Gl.Enable(EnableCap.ScissorTest);
        Gpu.Gl.Scissor(0, bottom, (uint)World.Width, (uint)(top - bottom));
    }
}
