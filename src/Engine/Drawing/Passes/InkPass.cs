namespace Engine;

/// <summary>Lines where shapes end, pale edges where card is cut, haze, and the paper that everything is on.</summary>
sealed class InkPass : ViewPass
{
    [OutlivesRestart("compiled shaders stay good")] static Shader? shader, shaderWithNooks;

    public override int Steps => 3;
    public override bool FollowsMotion => true;

    public override void Draw(View view)
    {
        view.Inked.Begin();
        View.ShowLayers(view.World);
        ShaderValues.Global.Set("_LineJitter", view.Jitter);
        Gpu.DrawFlat();
        view.Fill(view.Quality.HasNooks ? shaderWithNooks ??= View.Load("ink.frag", "#define NOOKS") : shader ??= View.Load("ink.frag"), view.InkReach + SmoothPass.ReachOf(view));
    }
}
