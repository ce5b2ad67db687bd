namespace Engine;

/// <summary>Soft shade in nooks and where things touch.</summary>
sealed class AmbientOcclusionPass : RenderPass
{
    [OutlivesRestart("compiled shaders stay good")] static Shader? shader;

    public override int SliceCount => 0;

    public override void Draw(RenderView view)
    {
        if (!view.Quality.HasAmbientOcclusion) return;
        view.OcclusionBuffer.Begin();
        RenderView.SetSceneTextures(view.SceneBuffer);
        Gpu.SetFullScreenState();
        view.DrawFullScreen(shader ??= RenderView.LoadFullScreenShader("nook.frag"));
        ShaderValues.Global.Set("_NookTexture", view.OcclusionBuffer.ColourTextures[0]);
    }
}
