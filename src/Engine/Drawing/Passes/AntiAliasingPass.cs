namespace Engine;

/// <summary>Brings the picture to its target, without stair steps.</summary>
sealed class AntiAliasingPass : RenderPass
{
    [OutlivesRestart("compiled shaders stay good")] static Shader? soften, trace, shrink;

    public override bool DrawsDynamicSet => true;

    /// <summary>The dots around one that it looks at.</summary>
    public static float GetSampleRadius(RenderView view) => view.Quality.AntiAliasing is AntiAliasingMode.EdgeSearch ? 7 : 3;

    public override void Draw(RenderView view)
    {
        if (view.InkTarget == view.Output) return;
        view.Output.Begin();
        ShaderValues.Global.Set("_PictureColor", view.InkTarget.ColourTextures[0]);
        Gpu.SetFullScreenState();
        view.DrawFullScreen(view.InkTarget.Width > view.Output.Width ? shrink ??= RenderView.LoadFullScreenShader("shrink.frag")
            : view.Quality.AntiAliasing is AntiAliasingMode.EdgeSearch ? trace ??= RenderView.LoadFullScreenShader("trace.frag")
            : soften ??= RenderView.LoadFullScreenShader("smooth.frag"), view.InkRadius);
    }
}
