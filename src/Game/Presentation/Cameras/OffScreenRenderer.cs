using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Shows a live 3D object in the UI. The object stands in a set-up of its own, far from any scene, whose camera renders
/// into a target at a frame rate of its own. All renderers that play share a budget, so that their renders are spread
/// over the frames.
/// </summary>
public sealed class OffScreenRenderer : Component
{
    const float Spacing = 50;                       // metres between two set-ups
    const int MinSize = 2, FallbackSize = 256;      // pixels

    static readonly Vector3 firstPosition = new(-950, -1000, 0);

    /// <summary>The renderers by the places of their set-ups. A free place is null.</summary>
    static readonly List<OffScreenRenderer?> _offscreenRenderers = [];

    static int _totalFrameRate;                     // of all renderers that play
    static int _rendersThisFrame;

    readonly Camera _renderTextureCamera;
    readonly Action render;
    bool isPlaying;
    int _myFrameRate;                               // 0 while the renderer does not play
    float secondsBetweenRenders;
    double nextRenderTime;

    OffScreenRenderer(Camera camera)
    {
        _renderTextureCamera = camera;
        render = camera.Render;
    }

    /// <summary>The light of the set-up, or null for that of the current scene, which may be a dark one.</summary>
    public Mood? Light { get; set; }

    /// <summary>Whether the renderer stands still while the game is paused.</summary>
    public bool UsesScaledTime { get; set; } = true;

    /// <summary>How many images the renderer has rendered.</summary>
    public int RenderedImages { get; private set; }

    /// <summary>
    /// Puts an object into a new set-up and returns its renderer, which renders nothing until it is told to. The set-up
    /// survives scene changes, so destroy its object when it is no longer shown.
    /// </summary>
    /// <param name="renderedObject">The object, which is not yet in the world.</param>
    /// <param name="rectangle">The UI element that shows the object, and so decides the resolution.</param>
    /// <param name="rendererTemplate">A new set-up with a camera and whatever else belongs into the picture.</param>
    public static OffScreenRenderer RenderObjectOffScreen(
        SceneObject renderedObject, UIObject rectangle, SceneObject rendererTemplate) =>
        RenderObjectOffScreen(renderedObject, GetPixelSize(rectangle), rendererTemplate);

    /// <inheritdoc cref="RenderObjectOffScreen(SceneObject, UIObject, SceneObject)"/>
    /// <param name="resolution">The size of the image in pixels.</param>
    public static OffScreenRenderer RenderObjectOffScreen(
        SceneObject renderedObject, Vector2 resolution, SceneObject rendererTemplate)
    {
        var camera = rendererTemplate.GetInChildren<Camera>()!;
        camera.Enabled = false;                     // it renders only on request
        camera.LayerMask = 1u << Camera.PrivateLayer;

        rendererTemplate.Name = $"{renderedObject.Name} Renderer";
        rendererTemplate.Layer = Camera.PrivateLayer;
        rendererTemplate.Add(renderedObject);

        var renderer = new OffScreenRenderer(camera);
        rendererTemplate.LocalPosition = firstPosition + new Vector3(Spacing * OccupyPlace(renderer), 0, 0);
        rendererTemplate.Add(renderer);
        renderer.SetResolutionToThis(resolution);
        World.Add(rendererTemplate);
        return renderer;
    }

    /// <summary>
    /// Returns the size of a UI element in pixels, or a fallback with a warning if it has not been laid out yet.
    /// </summary>
    public static Vector2 GetPixelSize(UIObject rectangle)
    {
        var size = Vector2.Round(rectangle.Rectangle.Size * (rectangle.Canvas?.Scale ?? 1));
        if (size.X >= MinSize && size.Y >= MinSize) return size;

        Log.Warning("Unknown Render Texture Dimensions, defaulting to 256 x 256 pixels");
        return new(FallbackSize);
    }

    /// <summary>Returns how many renders all renderers need together in a frame of the present length.</summary>
    public static int GetRendersPerFrame() => (int)MathF.Ceiling(_totalFrameRate * Clock.UnscaledDelta);

    /// <summary>Returns the target that the renderer renders into, for a <see cref="RawImage"/> to show.</summary>
    public RenderTarget GetTexture() => _renderTextureCamera.Target!;

    /// <summary>Renders from now on, with a number of images per second.</summary>
    public OffScreenRenderer Play(float frameRate)
    {
        isPlaying = true;
        SetFrameRate(frameRate);
        RenderAndWait();
        return this;
    }

    public OffScreenRenderer Stop()
    {
        isPlaying = false;
        _totalFrameRate -= _myFrameRate;
        _myFrameRate = 0;
        return this;
    }

    /// <summary>Changes the frame rate of a renderer that plays.</summary>
    public OffScreenRenderer SetFrameRate(float frameRate)
    {
        if (!isPlaying) return this;

        _totalFrameRate -= _myFrameRate;
        _myFrameRate = (int)MathF.Ceiling(frameRate);
        _totalFrameRate += _myFrameRate;
        secondsBetweenRenders = 1 / frameRate;
        return this;
    }

    /// <summary>Renders one image now.</summary>
    public OffScreenRenderer RenderFrame()
    {
        _rendersThisFrame++;
        RenderedImages++;
        if (Light is null) render();
        else Light.ApplyDuring(render);
        return this;
    }

    /// <summary>
    /// Sets the colour behind the object, and that of the camera's painted child named "Background", if there is one.
    /// </summary>
    public OffScreenRenderer SetBackgroundColor(Colour colour)
    {
        _renderTextureCamera.Background = colour;
        if (_renderTextureCamera.Object.Find("Background")?.Get<PainterlyObject>() is { } background)
            background.baseColor.color = colour;
        return this;
    }

    /// <summary>Replaces the target by one of another size. Whoever shows it has to take the new one.</summary>
    public RenderTarget SetResolutionToThis(Vector2 size)
    {
        _renderTextureCamera.Target?.Dispose();
        return _renderTextureCamera.Target = new((int)size.X, (int)size.Y);
    }

    /// <inheritdoc cref="SetResolutionToThis(Vector2)"/>
    public RenderTarget SetResolutionToThis(UIObject rectangle) => SetResolutionToThis(GetPixelSize(rectangle));

    protected override void OnUpdate()
    {
        if (!isPlaying || Clock.GetTime(UsesScaledTime) < nextRenderTime) return;

        // A render beyond the budget waits for a later frame.
        if (_rendersThisFrame < GetRendersPerFrame()) RenderAndWait();
    }

    protected override void OnLateUpdate() => _rendersThisFrame = 0;

    protected override void OnDisabled() => _renderTextureCamera.ReleaseBuffers();

    protected override void OnDestroyed()
    {
        Stop();
        _renderTextureCamera.Target?.Dispose();
        _offscreenRenderers[_offscreenRenderers.IndexOf(this)] = null;
    }

    /// <summary>Gives a renderer's set-up the first free place, and returns its number.</summary>
    static int OccupyPlace(OffScreenRenderer renderer)
    {
        int place = _offscreenRenderers.IndexOf(null);
        if (place < 0)
        {
            place = _offscreenRenderers.Count;
            _offscreenRenderers.Add(null);
        }

        _offscreenRenderers[place] = renderer;
        return place;
    }

    void RenderAndWait()
    {
        RenderFrame();
        nextRenderTime = Clock.GetTime(UsesScaledTime) + secondsBetweenRenders;
    }
}
