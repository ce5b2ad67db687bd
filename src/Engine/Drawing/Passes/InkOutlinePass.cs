namespace Engine;

/// <summary>
/// The post-process for the hand-drawn look: applies ambient occlusion, ink outlines by edge detection, pale card
/// edges, distance haze, paper grain and a vignette.
/// </summary>
sealed class InkOutlinePass : RenderPass
{
    [OutlivesRestart(WorldShaders.StayValid)] static Shader? plainShader, occlusionShader;

    public override int SliceCount => 3;
    public override bool DrawsDynamicSet => true;

    public override void Draw(RenderView view)
    {
        view.InkTarget.Begin();
        RenderView.SetSceneTextures(view.SceneBuffer);
        ShaderValues.Global.Set("_LineJitter", view.LineJitter);
        SetProxyShadows(view);
        Gpu.SetFullScreenState();
        view.DrawFullScreen(GetShader(view.Quality), margin: view.InkRadius + AntiAliasingPass.GetSampleRadius(view));
    }

    static void SetProxyShadows(RenderView view)
    {
        var texture = view.ProxyShadowTexture;
        ShaderValues.Global.Set("_ProxyShadowTexture", texture);
        ShaderValues.Global.Set("_ProxyShadowShadowQuality", texture is null ? 0 : view.Quality.ProxyShadowLevel);
    }

    static Shader GetShader(RenderQuality quality)
    {
        if (!quality.HasAmbientOcclusion) return plainShader ??= WorldShaders.LoadFullScreen("ink-outline.frag");
        return occlusionShader ??= WorldShaders.LoadFullScreen("ink-outline.frag", "#define AMBIENT_OCCLUSION");
    }
}
