using System.Numerics;

namespace Engine;

/// <summary>
/// An eye in the world. While it is enabled it draws in every frame; <see cref="Render"/> draws once, enabled or not.
/// Places in its picture run from 0, 0 at the lower left to 1, 1.
/// </summary>
public sealed class Camera : Component
{
    static readonly Matrix4x4 toGlDepth = Matrix4x4.CreateScale(1, 1, 2) * Matrix4x4.CreateTranslation(0, 0, -1);

    readonly RenderView view;

    public Camera() => view = new(this);

    /// <summary>All that are switched on, in the order in which they draw.</summary>
    internal static readonly List<Camera> Active = [];

    /// <summary>The one whose picture lies uppermost in the window.</summary>
    public static Camera? Main => Active.FindLast(static camera => camera.FillsWindow);

    public float FieldOfView = 40;              // degrees from the top of the picture to its bottom
    public float MinAspect;                   // width by height: a picture that is narrower shows more above and below instead
    public float? OrthographicHalfHeight;                   // metres; set, there is no perspective
    public float Near = 0.3f, Far = 1000;

    /// <summary>How far away it is what the picture is about: haze begins behind that, shadows and lamps are finest there.</summary>
    public float FocusDistance = 10;

    /// <summary>One bit for each layer that the camera sees.</summary>
    public uint LayerMask = uint.MaxValue;

    /// <summary>Cameras with a lower number draw first.</summary>
    public int Priority;

    /// <summary>What lies behind everything; without it there is the sky.</summary>
    public Colour? Background;

    /// <summary>Where the picture goes; nothing stands for the window. One without colours gets the depth of all that stands still and casts shadows.</summary>
    public RenderTarget? Target;

    public bool FillsWindow => Target is null || Target == Screen.WorldTarget;

    public Frustum Frustum { get; } = new();

    /// <summary>From the world to what the camera has before it: x right, y up, z ahead.</summary>
    public Matrix4x4 ViewMatrix => Matrix4x4.CreateLookToLeftHanded(Object.Position, Object.Forward, Object.Up);

    public Vector3 FocusPoint => Object.Position + Object.Forward * FocusDistance;
    public float Aspect => Size.X / Size.Y;

    /// <summary>How far the picture reaches from its middle, across and up, one metre away.</summary>
    public Vector2 HalfViewSize => new Vector2(Aspect, 1) * (OrthographicHalfHeight ?? MathF.Tan(FieldOfView * MathF.PI / 360) * MathF.Max(1, MinAspect / Aspect));

    /// <summary>Takes places before the camera to -1…1 on all three axes.</summary>
    public Matrix4x4 ProjectionMatrix => (HalfViewSize * 2 is var lens && OrthographicHalfHeight is null
        ? Matrix4x4.CreatePerspectiveLeftHanded(lens.X * Near, lens.Y * Near, Near, Far)
        : Matrix4x4.CreateOrthographicLeftHanded(lens.X, lens.Y, Near, Far)) * toGlDepth;

    public Matrix4x4 ViewProjection => ViewMatrix * ProjectionMatrix;

    Vector2 Size => FillsWindow ? Screen.Size : new(Target!.Width, Target.Height);

    /// <summary>X and y in the picture, z the distance into it: above 0 the point is in front of the camera.</summary>
    public Vector3 ToViewport(Vector3 point)
    {
        var seen = Vector3.Transform(point, ViewMatrix);
        var place = Vector4.Transform(seen, ProjectionMatrix);
        return new(place.X / place.W / 2 + 0.5f, place.Y / place.W / 2 + 0.5f, seen.Z);
    }

    /// <summary>The opposite way: z is the distance into the picture.</summary>
    public Vector3 FromViewport(Vector3 place)
    {
        var side = new Vector2(place.X * 2 - 1, place.Y * 2 - 1) * HalfViewSize * (OrthographicHalfHeight is null ? place.Z : 1);
        var seen = new Vector3(side, place.Z);
        return Object.Position + Vector3.Transform(seen, Object.Rotation);
    }

    public Ray ViewportToRay(Vector2 place)
    {
        var start = FromViewport(new(place, Near));
        return new(start, Vector3.Normalize(FromViewport(new(place, Near + 1)) - start));
    }

    /// <summary>Draws a picture now. Without a window nothing happens.</summary>
    public void Render()
    {
        if (!Gpu.IsReady) return;
        Frustum.Set(ViewProjection);
        BoneBuffer.Upload();
        view.Draw(atOnce: true);
    }

    /// <summary>Slow machines paint what stands still over several frames. This is for changes that must show in the next one.</summary>
    public void InvalidateStaticCache() => view.InvalidateStaticCache();

    protected override void OnEnabled()
    {
        int place = Active.FindIndex(other => other.Priority > Priority);
        Active.Insert(place < 0 ? Active.Count : place, this);
    }

    protected override void OnDisabled() => Active.Remove(this);
    protected override void OnDestroyed() => view.ReleaseTargets();

    internal void Draw() => view.Draw(atOnce: false);

    internal bool IncludesLayerOf(SceneObject thing) => (LayerMask >> thing.Layer & 1) != 0;

    /// <summary>Finds out who is in the picture, and tells those for whom that is new.</summary>
    internal static void UpdateRendererVisibility()
    {
        foreach (var camera in Active)
        {
            camera.Frustum.Set(camera.ViewProjection);
            foreach (var renderer in Renderer.All)
                if (!renderer.IsInAnyFrustum && camera.IncludesLayerOf(renderer.Object) && camera.Frustum.Intersects(renderer.Bounds)) renderer.IsInAnyFrustum = true;
        }
        for (int i = Renderer.All.Count - 1; i >= 0; i--)               // backwards: whoever is told may leave
            if (i < Renderer.All.Count) Renderer.All[i].CommitVisibility();
    }
}
