using Engine;

namespace Game;

/// <summary>
/// Shows the rendered 3D world on a <see cref="RawImage"/>, or black while no camera renders.
/// </summary>
public sealed class GameViewReceiver : Component
{
    /// <summary>The image that shows the 3D world. By default, the one that the component is attached to.</summary>
    public RawImage? target { get => field ??= Object.Get<RawImage>(); init; }

    protected override void OnEnabled()
    {
        GameViewRenderer.OnRenderTextureChanged += Show;
        Show(GameViewRenderer.IsSetUp() ? GameViewRenderer.renderTexture : null);
    }

    protected override void OnDisabled() => GameViewRenderer.OnRenderTextureChanged -= Show;

    void Show(RenderTarget? gameView)
    {
        if (target is not { } image) return;

        image.Target = gameView;
        image.Texture = Texture.White;
        image.Colour = gameView is null ? Colour.Black : Colour.White;
    }
}
