namespace Engine;

/// <summary>All solid things: their colour, and the shape that the ink follows.</summary>
sealed class OpaquePass : RenderPass
{
    public override int SliceCount => 7;
    public override bool DrawsDynamicSet => true;

    public override void Draw(RenderView view)
    {
        view.SceneBuffer.Begin(view.DrawSet == DrawSet.Dynamic ? default(Colour?) : Colour.Clear);
        Gpu.SetOpaqueState();
        view.DrawScene(isMirrored: false);
    }
}
