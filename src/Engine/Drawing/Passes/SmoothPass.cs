namespace Engine;

/// <summary>Brings the picture to its target, without stair steps.</summary>
sealed class SmoothPass : ViewPass
{
    [OutlivesRestart("compiled shaders stay good")] static Shader? soften, trace, shrink;

    public override bool FollowsMotion => true;

    /// <summary>The dots around one that it looks at.</summary>
    public static float ReachOf(View view) => view.Quality.Smoothing is Smoothing.Trace ? 7 : 3;

    public override void Draw(View view)
    {
        if (view.Inked == view.Output) return;
        view.Output.Begin();
        ShaderValues.Global.Set("_PictureColor", view.Inked.Colours[0]);
        Gpu.DrawFlat();
        view.Fill(view.Inked.Width > view.Output.Width ? shrink ??= View.Load("shrink.frag")
            : view.Quality.Smoothing is Smoothing.Trace ? trace ??= View.Load("trace.frag")
            : soften ??= View.Load("smooth.frag"), view.InkReach);
    }
}
