using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The camera beside it draws into one picture that all scenes share, as large and as fine as the player wants it. That lies behind
/// the interface, which is always sharp.
/// </summary>
public sealed class GameViewRenderer : Component
{
    static GameViewRenderer? _current;

    Camera _camera = null!;

    /// <summary>With nothing when no camera draws into it any more.</summary>
    public static event Action<RenderTarget?>? OnRenderTextureChanged;

    public static RenderTarget? renderTexture { get; private set; }

    public static bool IsSetUp() => _current is not null;

    /// <summary>This waits for the graphics card. Black while there is no picture.</summary>
    /// <param name="place">From 0, 0 at the lower left to 1, 1.</param>
    public static Colour GetColorAt(Vector2 place) => Gpu.IsReady && renderTexture is not null ? renderTexture.ReadPixel(place) : Colour.Black;

    protected override void OnEnabled()
    {
        (_current, _camera) = (this, Object.Get<Camera>()!);
        UpdateRenderTexture();
        Publish();
    }

    protected override void OnLateUpdate()
    {
        if (_current == this && UpdateRenderTexture()) Publish();
    }

    protected override void OnDisabled()
    {
        _camera.Target = null;
        if (_current != this) return;
        (_current, Screen.WorldTarget) = (null, null);
        OnRenderTextureChanged.InvokeSafely(null, nameof(GameViewRenderer));
    }

    /// <returns>Whether the one that there was did not fit.</returns>
    static bool UpdateRenderTexture()
    {
        var size = Vector2.Max(Screen.Size * MainCamera.ResolutionScale, Vector2.One);
        var (width, height, samples) = ((int)size.X, (int)size.Y, SettingID.AA.GetBehavior<MSAABaseSetting>()?.GetMSAART() ?? 1);
        if (renderTexture is { } old && (old.Width, old.Height, old.Samples) == (width, height, samples)) return false;
        Log.Message($"Updating Render texture to a width of {width} and height of {height}");
        renderTexture?.Dispose();
        renderTexture = new(width, height) { Samples = samples };
        return true;
    }

    /// <summary>A camera that rests would leave it empty. Behind the cover that does no harm, and a picture would hold up the scene.</summary>
    void Publish()
    {
        _camera.Target = Screen.WorldTarget = renderTexture;
        if (!_camera.Enabled && (SceneLoader.LoadingState & MainCamera.enabledStates) != 0) _camera.Render();
        OnRenderTextureChanged.InvokeSafely(renderTexture, this);
    }
}

/// <summary>Shows the picture of the world once more, on the <see cref="RawImage"/> that it sits on; black while there is none.</summary>
public sealed class GameViewReceiver : Component
{
    protected override void OnEnabled()
    {
        GameViewRenderer.OnRenderTextureChanged += Show;
        Show(GameViewRenderer.IsSetUp() ? GameViewRenderer.renderTexture : null);
    }

    protected override void OnDisabled() => GameViewRenderer.OnRenderTextureChanged -= Show;

    void Show(RenderTarget? view)
    {
        var target = Object.Get<RawImage>()!;
        (target.Target, target.Texture, target.Colour) = (view, Texture.White, view is null ? Colour.Black : Colour.White);
    }
}
