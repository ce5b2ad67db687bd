namespace Engine;

/// <summary>
/// Computes screen-space ambient occlusion (SSAO) at half resolution. The ink outline pass blurs and applies it.
/// </summary>
sealed class AmbientOcclusionPass : RenderPass
{
    [OutlivesRestart(WorldShaders.StayValid)] static Shader? shader;

    public override int SliceCount => 0;

    public override void Draw(RenderView view)
    {
        if (!view.Quality.HasAmbientOcclusion) return;

        shader ??= WorldShaders.LoadFullScreen("ambient-occlusion.frag");
        view.OcclusionBuffer.Begin();
        RenderView.SetSceneTextures(view.SceneBuffer);
        Gpu.SetFullScreenState();
        view.DrawFullScreen(shader);
        ShaderValues.Global.Set("_OcclusionTexture", view.OcclusionBuffer.ColourTextures[0]);
    }
}
