using Engine;

namespace Game;

/// <summary>
/// Shows the rendered 3D world on the <see cref="RawImage"/> that it is attached to, or black while no camera renders.
/// </summary>
public sealed class GameViewReceiver : Component
{
    protected override void OnEnabled()
    {
        GameViewRenderer.OnRenderTextureChanged += Show;
        Show(GameViewRenderer.IsSetUp() ? GameViewRenderer.renderTexture : null);
    }

    protected override void OnDisabled() => GameViewRenderer.OnRenderTextureChanged -= Show;

    void Show(RenderTarget? gameView)
    {
        var image = Object.Get<RawImage>()!;
        image.Target = gameView;
        image.Texture = Texture.White;
        image.Colour = gameView is null ? Colour.Black : Colour.White;
    }
}
