namespace Engine;

/// <summary>Brings the picture to its target, without stair steps.</summary>
sealed class SmoothPass : ViewPass
{
    public const float Reach = 3;               // the dots around one that it looks at

    [OutlivesRestart("compiled shaders stay good")] static Shader? smooth, shrink;

    public override bool FollowsMotion => true;

    public override void Draw(View view)
    {
        if (view.Inked == view.Output) return;
        view.Output.Begin();
        ShaderValues.Global.Set("_PictureColor", view.Inked.Colours[0]);
        (view.Inked.Width > view.Output.Width ? shrink ??= View.Load("shrink.frag") : smooth ??= View.Load("smooth.frag")).Use(null);
        Gpu.DrawFlat();
        view.Fill(view.InkReach);
    }
}
