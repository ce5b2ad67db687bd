using Silk.NET.OpenGL;

namespace Engine;

/// <summary>One stage of the render pipeline. All cameras share the same pass objects.</summary>
abstract class RenderPass
{
    /// <summary>
    /// The number of frames over which time-sliced rendering spreads the pass, one horizontal stripe per frame. At 0
    /// the pass runs in the same frame as the next one.
    /// </summary>
    public virtual int SliceCount => 1;

    /// <summary>Whether time-sliced rendering also runs the pass in every frame, for the dynamic objects.</summary>
    public virtual bool DrawsDynamicSet => false;

    public abstract void Draw(RenderView view);

    /// <summary>
    /// Sets alpha blending in which the target's alpha is only ever reduced. In the ink data, alpha is the strength of
    /// the outlines, so those fade behind whatever is drawn.
    /// </summary>
    protected static void SetInkFadingBlend(BlendingFactor source)
    {
        const BlendingFactor Destination = BlendingFactor.OneMinusSrcAlpha;

        Gpu.SetTransparentState(source, Destination);
        Gpu.Gl.BlendFuncSeparate(source, Destination, BlendingFactor.Zero, Destination);
    }
}
