using Engine;

namespace Game;

/// <summary>Shows a live object in an image of the UI, for developers who try out an off-screen renderer.</summary>
public sealed class OffscreenRendererTester : Component
{
    const float FrameRate = 20;

    /// <summary>Create the set-up with the camera, and the object to show, anew for each renderer.</summary>
    public required Func<SceneObject> template, renderedObject;

    /// <summary>The image in which the object is shown, and which decides the resolution.</summary>
    public required RawImage target;

    OffScreenRenderer? _offScreenRenderer;

    /// <summary>Creates a renderer and starts it, in place of the one before.</summary>
    public void SetRenderer()
    {
        DisposeRenderer();
        _offScreenRenderer = OffScreenRenderer.RenderObjectOffScreen(renderedObject(), target, template());
        target.Target = _offScreenRenderer.GetTexture();
        PlayRenderer();
    }

    public void PlayRenderer() => _offScreenRenderer?.Play(FrameRate);

    /// <summary>Stops the renderer. The image keeps what it shows.</summary>
    public void StopRenderer() => _offScreenRenderer?.Stop();

    /// <summary>Renders in the present size of the image from now on.</summary>
    public void UpdateResolution()
    {
        if (_offScreenRenderer is not null) target.Target = _offScreenRenderer.SetResolutionToThis(target);
    }

    /// <summary>Removes the renderer, and empties the image.</summary>
    public void DisposeRenderer()
    {
        if (_offScreenRenderer is null) return;

        target.Target = null;
        _offScreenRenderer.Object.Destroy();
        _offScreenRenderer = null;
    }

    protected override void OnDestroyed() => DisposeRenderer();
}
