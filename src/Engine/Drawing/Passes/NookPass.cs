namespace Engine;

/// <summary>Soft shade in nooks and where things touch.</summary>
sealed class NookPass : ViewPass
{
    [OutlivesRestart("compiled shaders stay good")] static Shader? shader;

    public override int Steps => 0;

    public override void Draw(View view)
    {
        if (!view.Quality.HasNooks) return;
        view.Nooks.Begin();
        View.ShowLayers(view.World);
        Gpu.DrawFlat();
        view.Fill(shader ??= View.Load("nook.frag"));
        ShaderValues.Global.Set("_NookTexture", view.Nooks.Colours[0]);
    }
}
