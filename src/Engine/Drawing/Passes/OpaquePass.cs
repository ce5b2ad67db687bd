namespace Engine;

/// <summary>Draws all opaque meshes into the scene buffer: colour, depth, and the data for the ink outlines.</summary>
sealed class OpaquePass : RenderPass
{
    public override int SliceCount => 7;
    public override bool DrawsDynamicSet => true;

    public override void Draw(RenderView view)
    {
        // Dynamic objects are drawn on top of the restored static scene.
        if (view.DrawSet == DrawSet.Dynamic) view.SceneBuffer.Begin();
        else view.SceneBuffer.Begin(Colour.Clear);

        Gpu.SetOpaqueState();
        view.DrawScene();
    }
}
