using Silk.NET.OpenGL;

namespace Engine;

/// <summary>One stage of the render pipeline. All cameras share the same pass objects.</summary>
abstract class RenderPass
{
    /// <summary>
    /// The number of frames over which time-sliced rendering spreads this render pass, one horizontal stripe per frame.
    /// At 0 the pass runs in the same frame as the next pass.
    /// </summary>
    public virtual int SliceCount => 1;

    /// <summary>
    /// Whether this render pass also runs in every frame to draw the moving objects, when the rendering of the static
    /// scene is spread over several frames.
    /// </summary>
    public virtual bool DrawsDynamicSet => false;

    public abstract void Draw(RenderView view);

    /// <summary>
    /// Sets alpha blending in which the render target's alpha is only ever reduced. The outline buffer stores the
    /// strength of the ink outlines in alpha, so they fade behind whatever is drawn.
    /// </summary>
    protected static void SetInkFadingBlend(BlendingFactor source)
    {
        const BlendingFactor Destination = BlendingFactor.OneMinusSrcAlpha;

        Gpu.SetTransparentState(source, Destination);
        Gpu.Gl.BlendFuncSeparate(source, Destination, BlendingFactor.Zero, Destination);
    }
}
