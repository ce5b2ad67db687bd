namespace Engine;

/// <summary>Lines where shapes end, pale edges where card is cut, haze, and the paper that everything is on.</summary>
sealed class InkOutlinePass : RenderPass
{
    [OutlivesRestart("compiled shaders stay good")] static Shader? shader, shaderWithNooks;

    public override int SliceCount => 3;
    public override bool DrawsDynamicSet => true;

    public override void Draw(RenderView view)
    {
        view.InkTarget.Begin();
        RenderView.SetSceneTextures(view.SceneBuffer);
        ShaderValues.Global.Set("_LineJitter", view.LineJitter);
        Gpu.SetFullScreenState();
        view.DrawFullScreen(view.Quality.HasAmbientOcclusion ? shaderWithNooks ??= RenderView.LoadFullScreenShader("ink.frag", "#define NOOKS") : shader ??= RenderView.LoadFullScreenShader("ink.frag"), view.InkRadius + AntiAliasingPass.GetSampleRadius(view));
    }
}
