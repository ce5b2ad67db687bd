using System.Numerics;

namespace Engine;

/// <summary>
/// A perspective or orthographic camera, which renders the world in every frame while it is enabled. Viewport
/// coordinates run from (0, 0) at the bottom left of its image to (1, 1) at the top right.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>The object layer that a camera renders only if it is added to its <see cref="LayerMask"/>.</summary>
    public const int PrivateLayer = 31;

    /// <summary>All enabled cameras, in the order in which they render.</summary>
    internal static readonly List<Camera> Active = [];

    // System.Numerics projects depth to the range from 0 to 1, but OpenGL expects -1 to 1.
    static readonly Matrix4x4 toGlDepthRange = Matrix4x4.CreateScale(1, 1, 2) * Matrix4x4.CreateTranslation(0, 0, -1);

    readonly RenderView view;

    /// <summary>The camera's vertical field of view in degrees.</summary>
    public float FieldOfView = 40;

    /// <summary>
    /// The aspect ratio below which the camera widens its vertical field of view instead of cropping the sides.
    /// </summary>
    public float MinAspect;

    /// <summary>
    /// The aspect ratio above which the camera crops the top and bottom instead of showing more at the sides.
    /// </summary>
    public float MaxAspect = float.PositiveInfinity;

    /// <summary>Half the height of an orthographic view in metres, or null for a perspective camera.</summary>
    public float? OrthographicHalfHeight;

    /// <summary>The distance of a clip plane from the camera in metres.</summary>
    public float Near = 0.3f, Far = 1000;

    /// <summary>
    /// The distance in metres from the camera to its subject. Haze is measured from there, and the shadow map and the
    /// choice of lamps are centred there.
    /// </summary>
    public float FocusDistance = 10;

    /// <summary>The culling mask: one bit for each object layer that the camera renders.</summary>
    public uint LayerMask = ~(1u << PrivateLayer);

    /// <summary>The camera's place in the render order; lower numbers render first. Read when it is enabled.</summary>
    public int Priority;

    /// <summary>A solid background colour for the camera, or null to draw the sky.</summary>
    public Colour? Background;

    /// <summary>
    /// Whether the camera's image is transparent where it shows nothing, for solid objects that are drawn into the UI.
    /// The image has premultiplied alpha. Halos and other see-through parts need a <see cref="CutoutRenderer"/>.
    /// </summary>
    public bool IsCutout;

    /// <summary>
    /// The camera's render target, or null for the window. A target without colour textures receives only the depth
    /// of static, shadow-casting mesh renderers.
    /// </summary>
    public RenderTarget? Target;

    /// <summary>The camera's own render quality, or null to use that of the screen.</summary>
    public RenderQuality? Quality;

    public Camera() => view = new(this);

    /// <summary>The enabled camera that renders into the window last, or null if there is none.</summary>
    public static Camera? Main => Active.FindLast(static camera => camera.FillsWindow);

    /// <summary>Whether the camera renders into the window, directly or through the screen's world target.</summary>
    public bool FillsWindow => Target is null || Target == Screen.WorldTarget;

    /// <summary>The camera's view frustum in world space, updated once per frame.</summary>
    public Frustum Frustum { get; } = new();

    /// <summary>The world position straight ahead of the camera at its focus distance.</summary>
    public Vector3 FocusPoint => Object.Position + Object.Forward * FocusDistance;

    /// <summary>The aspect ratio of the camera's image: width divided by height.</summary>
    public float Aspect => PixelSize.X / PixelSize.Y;

    /// <summary>
    /// Half the width and height of the camera's view in metres; for a perspective camera, at a distance of one metre.
    /// </summary>
    public Vector2 HalfViewSize =>
        OrthographicHalfHeight is { } halfHeight ? new Vector2(Aspect, 1) * halfHeight : GetHalfViewSize(FieldOfView);

    /// <summary>A snapshot of a perspective camera's present pose, lens and resolution.</summary>
    public Viewpoint Viewpoint => new(Object.Position, Object.Rotation, HalfViewSize, PixelSize);

    /// <summary>The transform from world space to view space, where x points right, y up and z forward.</summary>
    public Matrix4x4 ViewMatrix => Matrix4x4.CreateLookToLeftHanded(Object.Position, Object.Forward, Object.Up);

    /// <summary>The transform from view space to OpenGL clip space, which runs from -1 to 1 on all axes.</summary>
    public Matrix4x4 ProjectionMatrix
    {
        get
        {
            var size = HalfViewSize * 2;
            var projection = OrthographicHalfHeight is null
                ? Matrix4x4.CreatePerspectiveLeftHanded(size.X * Near, size.Y * Near, Near, Far)
                : Matrix4x4.CreateOrthographicLeftHanded(size.X, size.Y, Near, Far);
            return projection * toGlDepthRange;
        }
    }

    /// <summary>The transform from world space to the camera's clip space.</summary>
    public Matrix4x4 ViewProjection => ViewMatrix * ProjectionMatrix;

    /// <summary>The size of the camera's image in pixels.</summary>
    public Vector2 PixelSize => FillsWindow ? Screen.Size : new(Target!.Width, Target.Height);

    /// <summary>
    /// Returns half the width and height in metres that the camera would see at a distance of one metre, with a
    /// vertical field of view in degrees.
    /// </summary>
    public Vector2 GetHalfViewSize(float fieldOfView)
    {
        float halfWidth = MathF.Tan(fieldOfView * MathF.PI / 360) * Math.Clamp(Aspect, MinAspect, MaxAspect);
        return new(halfWidth, halfWidth / Aspect);
    }

    /// <summary>
    /// Projects a world position to viewport coordinates. The result's z is the depth in metres, which is negative
    /// behind the camera.
    /// </summary>
    public Vector3 ToViewport(Vector3 worldPosition)
    {
        var viewPosition = Vector3.Transform(worldPosition, ViewMatrix);
        var clip = Vector4.Transform(viewPosition, ProjectionMatrix);
        return new(clip.X / clip.W / 2 + 0.5f, clip.Y / clip.W / 2 + 0.5f, viewPosition.Z);
    }

    /// <summary>Unprojects viewport coordinates, with the depth in metres as z, to a world position.</summary>
    public Vector3 FromViewport(Vector3 viewportPosition)
    {
        float depth = viewportPosition.Z;
        var normalized = new Vector2(viewportPosition.X * 2 - 1, viewportPosition.Y * 2 - 1);
        var offset = normalized * HalfViewSize * (OrthographicHalfHeight is null ? depth : 1);
        return Object.Position + Object.Rotation.Rotate(new(offset, depth));
    }

    /// <summary>Returns the world-space ray through a viewport position, starting on the near plane.</summary>
    public Ray ViewportToRay(Vector2 viewportPosition)
    {
        var origin = FromViewport(new(viewportPosition, Near));
        var further = FromViewport(new(viewportPosition, Near + 1));
        return new(origin, Vector3.Normalize(further - origin));
    }

    /// <summary>
    /// Renders one complete image immediately, even if the camera is disabled. Does nothing without a window.
    /// </summary>
    public void Render() => RenderNow(forceFullRedraw: true);

    /// <summary>
    /// Renders an image as the next frame would, even if the camera is disabled. Behind a loading screen this creates
    /// the camera's buffers and shaders ahead of time.
    /// </summary>
    public void WarmUp() => RenderNow(forceFullRedraw: false);

    /// <summary>
    /// Warms up while the scene is still being built, which creates the buffers and full-screen shaders. What the
    /// scene needs besides them is prepared by its first image.
    /// </summary>
    public void CreateBuffers()
    {
        WarmUp();
        view.RestartWarmUp();
    }

    /// <summary>Frees the memory of the camera's buffers until it renders again.</summary>
    public void ReleaseBuffers() => view.ReleaseTargets();

    /// <summary>
    /// Makes the camera redraw all static objects in the next frame. Call for changes that must show at once, because
    /// time-sliced rendering otherwise takes several frames to refresh them.
    /// </summary>
    public void InvalidateStaticCache() => view.InvalidateStaticCache();

    protected override void OnEnabled()
    {
        int index = Active.FindIndex(other => other.Priority > Priority);
        Active.Insert(index < 0 ? Active.Count : index, this);
    }

    protected override void OnDisabled() => Active.Remove(this);
    protected override void OnDestroyed() => ReleaseBuffers();

    internal void Draw() => view.Draw(forceFullRedraw: false);

    internal bool IncludesLayerOf(SceneObject sceneObject) => sceneObject.IsInLayer(LayerMask);

    /// <summary>
    /// Tests all renderers against the frustums of all enabled cameras (frustum culling), and raises the events of
    /// those whose visibility has changed.
    /// </summary>
    internal static void UpdateRendererVisibility()
    {
        foreach (var camera in Active) camera.MarkRenderersInFrustum();

        // Backwards and with a bounds check, because a listener may disable renderers.
        for (int i = Renderer.All.Count - 1; i >= 0; i--)
        {
            if (i < Renderer.All.Count) Renderer.All[i].CommitVisibility();
        }
    }

    void RenderNow(bool forceFullRedraw)
    {
        if (!Gpu.IsReady) return;

        Frustum.Set(ViewProjection);
        BoneBuffer.Upload();
        view.Draw(forceFullRedraw);
    }

    void MarkRenderersInFrustum()
    {
        Frustum.Set(ViewProjection);
        foreach (var renderer in Renderer.All)
        {
            if (renderer.IsInAnyFrustum || !IncludesLayerOf(renderer.Object)) continue;

            renderer.IsInAnyFrustum = Frustum.Intersects(renderer.Bounds);
        }
    }
}
