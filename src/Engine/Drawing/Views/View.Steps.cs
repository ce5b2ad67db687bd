using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The way for slow machines. The world without what moves is painted beside the picture, a step in each frame, and shown
/// when it is complete, several times a second. Every frame copies it and draws only what moves, with ink only there.
/// </summary>
sealed partial class View
{
    /// <summary>The world without what moves, before the ink and when finished.</summary>
    sealed record Backdrop(RenderTarget World, RenderTarget Finished);

    [OutlivesRestart("compiled shaders stay good")] static Shader? restore;

    readonly List<Patch> patches = [];
    Backdrop? shown, next;
    RenderTarget? nextDraft;                    // of its own, as what moves is inked in between
    Matrix4x4 paintedFrom;
    int pass, stripe;
    bool isComplete;

    /// <summary>The next frame paints all steps.</summary>
    public void ForgetSteps() => (pass, stripe, isComplete) = (0, 0, false);

    void DrawInSteps()
    {
        var from = camera.ToPicture;
        bool hasMoved = from != paintedFrom && shown is not null;           // the first picture can be painted in steps at once
        paintedFrom = from;
        if (hasMoved)
        {
            DrawAll();
            return;
        }
        shown ??= NewBackdrop();
        next ??= NewBackdrop();
        nextDraft ??= new(World.Width, World.Height);
        do PaintStep(next, nextDraft); while (!isComplete);
        shown.Finished.CopyTo(Output);
        DrawMoving(shown);
    }

    Backdrop NewBackdrop() => new(new(World.Width, World.Height, colours: 2, depth: true), new(World.Width, World.Height));

    /// <summary>One frame's share of the work: some quick passes, or a stripe of a long one.</summary>
    void PaintStep(Backdrop backdrop, RenderTarget draft)
    {
        var present = (World, Draft, Output, Share.All);
        (World, Draft, Output, Share) = (backdrop.World, draft, backdrop.Finished, Share.Still);
        int steps;
        do
        {
            steps = Passes[pass].Steps;
            if (steps > 1) Cut(0, World.Height * stripe / steps, World.Width, World.Height * (stripe + 1) / steps);
            Passes[pass].Draw(this);
            Gpu.Gl.Disable(EnableCap.ScissorTest);
            if (++stripe >= steps) (pass, stripe) = (pass + 1, 0);
        }
        while (steps == 0 && pass < Passes.Length);
        (World, Draft, Output, Share) = present;
        if (pass < Passes.Length) return;
        (pass, isComplete) = (0, true);
        (shown, next) = (next, shown);
    }

    void DrawMoving(Backdrop backdrop)
    {
        FindPatches();
        Share = Share.Moving;
        if (patches.Count > 0) Restore(backdrop.World);
        foreach (var pass in Passes)
            if (pass.FollowsMotion) pass.Draw(this);
        Share = Share.All;
    }

    /// <summary>Wipes off what moved in the last frame.</summary>
    void Restore(RenderTarget from)
    {
        restore ??= new(ShaderFamily.World + "screen.vert", ShaderFamily.World + "restore.frag");
        World.Begin();
        Gpu.DrawSolid();
        Gpu.Gl.DepthFunc(DepthFunction.Always);
        ShowLayers(from);
        restore.Use(null);
        Fill(2 * InkReach + SmoothPass.Reach);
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
            if (both.Area > patch.Area + patches[i].Area) continue;
            patch = both;
            patches.RemoveAt(i);
        }
        patches.Add(patch);
    }

    void FillPatches(float margin)
    {
        Gpu.Gl.Enable(EnableCap.ScissorTest);
        foreach (var patch in patches)
        {
            Cut(patch.Left - margin, patch.Bottom - margin, patch.Right + margin, patch.Top + margin);
            Gpu.DrawBare(PrimitiveType.Triangles, 3);
        }
        Gpu.Gl.Disable(EnableCap.ScissorTest);
    }

    /// <summary>Lets drawing change only a part of the picture.</summary>
    void Cut(float left, float bottom, float right, float top)
    {
        int x = Math.Max(0, (int)left), y = Math.Max(0, (int)bottom);
        Gpu.Gl.Enable(EnableCap.ScissorTest);
        Gpu.Gl.Scissor(x, y, (uint)Math.Max(0, Math.Min(World.Width, (int)right) - x), (uint)Math.Max(0, Math.Min(World.Height, (int)top) - y));
    }
}
