namespace Engine;

/// <summary>
/// Anti-aliases the image and writes it to the camera's target. A supersampled image is downsampled; any other gets
/// the post-process filter that the render quality chooses.
/// </summary>
sealed class AntiAliasingPass : RenderPass
{
    [OutlivesRestart(WorldShaders.StayValid)] static Shader? blurShader, searchShader, resolveShader;

    public override bool DrawsDynamicSet => true;

    /// <summary>Returns how far from a pixel the anti-aliasing filter samples, in pixels.</summary>
    public static float GetSampleRadius(RenderView view) =>
        view.Quality.AntiAliasing is AntiAliasingMode.EdgeSearch ? 7 : 3;

    public override void Draw(RenderView view)
    {
        if (view.InkTarget == view.Output) return;

        // Scaling a small image up softens its edges anyway, at a tenth of the texture reads.
        if (view.InkTarget.Width < view.Output.Width)
        {
            view.InkTarget.CopyTo(view.Output);
            return;
        }

        view.Output.Begin();
        ShaderValues.Global.Set("_SceneColor", view.InkTarget.ColourTextures[0]);
        Gpu.SetFullScreenState();
        view.DrawFullScreen(GetShader(view), margin: view.InkRadius);
    }

    static Shader GetShader(RenderView view)
    {
        bool isSupersampled = view.InkTarget.Width > view.Output.Width;
        if (isSupersampled) return resolveShader ??= WorldShaders.LoadFullScreen("supersampling-resolve.frag");

        if (view.Quality.AntiAliasing is AntiAliasingMode.EdgeSearch)
            return searchShader ??= WorldShaders.LoadFullScreen("anti-aliasing-search.frag");

        return blurShader ??= WorldShaders.LoadFullScreen("anti-aliasing-blur.frag");
    }
}
