using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Makes the camera on its object render into the game view: one render target that all scenes share, with the
/// resolution scale, supersampling and dynamic range of the player's settings. The UI is drawn over it at full
/// resolution.
/// </summary>
public sealed class GameViewRenderer : Component
{
    static GameViewRenderer? _current;

    Camera _camera = null!;

    /// <summary>
    /// Raised with the game view's render target when that is replaced or gets a new camera, and with null when no
    /// camera renders into it any more.
    /// </summary>
    public static event Action<RenderTarget?>? OnRenderTextureChanged;

    /// <summary>The render target that holds the image of the 3D world. It is kept across scene changes.</summary>
    public static RenderTarget? renderTexture { get; private set; }

    /// <summary>Returns whether a camera is currently attached to the game view.</summary>
    public static bool IsSetUp() => _current is not null;

    /// <summary>
    /// Reads the game view's colour at a viewport position, from (0, 0) at the bottom left to (1, 1). Waits for the
    /// GPU. Returns black while there is no image.
    /// </summary>
    public static Colour GetColorAt(Vector2 viewportPosition) =>
        Gpu.IsReady && renderTexture is not null ? renderTexture.ReadPixel(viewportPosition) : Colour.Black;

    /// <summary>
    /// Creates the buffers with which a camera will render into the game view, while its scene is still being built.
    /// </summary>
    public static void CreateBuffers(Camera camera)
    {
        if (!Gpu.IsReady) return;

        UpdateRenderTexture();
        camera.Target = renderTexture;
        camera.CreateBuffers();
        camera.Target = null;
    }

    protected override void OnEnabled()
    {
        _current = this;
        _camera = Object.Get<Camera>()!;
        UpdateRenderTexture();
        AttachCamera();
    }

    protected override void OnLateUpdate()
    {
        if (_current == this && UpdateRenderTexture()) AttachCamera();
    }

    protected override void OnDisabled()
    {
        _camera.Target = null;
        if (_current != this) return;

        _current = null;
        Screen.WorldTarget = null;
        OnRenderTextureChanged.InvokeSafely(null, nameof(GameViewRenderer));
    }

    /// <summary>
    /// Recreates the game view's render target if it no longer matches the window and the settings. Returns whether it
    /// was recreated.
    /// </summary>
    static bool UpdateRenderTexture()
    {
        var size = Vector2.Max(Screen.Size * MainCamera.ResolutionScale, Vector2.One);
        var (width, height) = ((int)size.X, (int)size.Y);
        int samples = SettingID.AA.GetBehavior<MSAABaseSetting>()?.GetMSAART() ?? 1;
        bool isHighRange = SettingID.HDR.GetValue(true);
        bool isCurrent = renderTexture is { } old
            && (old.Width, old.Height, old.Samples, old.IsHighRange) == (width, height, samples, isHighRange);
        if (isCurrent) return false;

        Log.Message($"Updating Render texture to a width of {width} and height of {height}");
        if (!isHighRange) Log.Message("Set Rendering to LDR");
        renderTexture?.Dispose();
        renderTexture = new(width, height, isHighRange: isHighRange) { Samples = samples };
        return true;
    }

    void AttachCamera()
    {
        _camera.Target = renderTexture;
        Screen.WorldTarget = renderTexture;

        // A disabled camera would leave a new target empty, so it renders once. That is skipped behind the loading
        // screen, where nobody would see the image and rendering would delay the scene.
        if (!_camera.Enabled && MainCamera.IsSceneVisibleIn(SceneLoader.LoadingState)) _camera.Render();

        OnRenderTextureChanged.InvokeSafely(renderTexture, this);
    }
}
