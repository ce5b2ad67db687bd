using System.Numerics;

namespace Engine;

/// <summary>
/// A world-space canvas, such as a speech bubble over a head. It is projected through the main camera and drawn in
/// front of the 3D scene but behind the screen's UI. Its scale sets the size of a unit in the world.
/// </summary>
public class WorldCanvas : Canvas
{
    const int BehindScreenCanvases = -1000;

    public WorldCanvas(string name = "") : base(name) => Order = BehindScreenCanvases;

    /// <summary>The resolution at which the canvas's pictures and glyphs are rasterized, in pixels per unit.</summary>
    public float PixelsPerUnit { get; init; } = 1;

    internal Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out var inverse) ? inverse : default;

    internal override Matrix4x4 PixelsToClipSpace =>
        Matrix4x4.CreateScale(1 / Scale)
        * Matrix4x4.CreateTranslation(-Width / 2, -Height / 2, 0)
        * LocalToWorld
        * (Camera.Main?.ViewProjection ?? default);

    /// <summary>Returns where the ray through a window pixel meets the canvas plane; infinite if it misses.</summary>
    public override Vector2 ScreenToCanvas(Vector2 pixel)
    {
        if (Camera.Main?.ViewportToRay(pixel / Screen.Size) is not { } ray) return new(float.PositiveInfinity);

        var origin = Vector3.Transform(ray.Origin, WorldToLocal);
        var direction = Vector3.TransformNormal(ray.Direction, WorldToLocal);
        float distance = -origin.Z / direction.Z;
        var hit = origin + direction * distance;
        return distance > 0 ? new(hit.X, hit.Y) : new(float.PositiveInfinity);
    }

    public override Vector2 CanvasToScreen(Vector2 point)
    {
        var inWorld = Vector3.Transform(new Vector3(point, 0), LocalToWorld);
        var inViewport = Camera.Main?.ToViewport(inWorld) ?? default;
        return new Vector2(inViewport.X, inViewport.Y) * Screen.Size;
    }

    internal override void FitToScreen()
    {
        Scale = PixelsPerUnit;
        RasterScale = PixelsPerUnit;
    }

    // No redraw: the quads are relative to the canvas, and its matrix is read anew in every frame.
    private protected override void OnMoved() { }
}
