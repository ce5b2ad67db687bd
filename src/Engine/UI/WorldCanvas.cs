using System.Numerics;

namespace Engine;

/// <summary>
/// A sheet that stands in the world, such as a bubble over a head: it is seen by the main camera, in front of all things and
/// behind the interface. Its units are as large as its scale makes them.
/// </summary>
public class WorldCanvas : Canvas
{
    const int BehindInterface = -1000;

    public WorldCanvas(string name = "") : base(name) => Order = BehindInterface;

    /// <summary>How finely it is painted.</summary>
    public float PixelsPerUnit { get; init; } = 1;

    internal Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out var fromWorld) ? fromWorld : default;

    /// <summary>Pixels from the lower left of the canvas become places in the picture of the main camera, from -1 to 1.</summary>
    internal override Matrix4x4 PixelsToClipSpace =>
        Matrix4x4.CreateScale(1 / Scale) * Matrix4x4.CreateTranslation(-Width / 2, -Height / 2, 0) * LocalToWorld * (Camera.Main?.ViewProjection ?? default);

    public override Vector2 ScreenToCanvas(Vector2 pixel)
    {
        if (Camera.Main?.ViewportToRay(pixel / Screen.Size) is not { } ray) return new(float.PositiveInfinity);
        var (start, direction) = (Vector3.Transform(ray.Origin, WorldToLocal), Vector3.TransformNormal(ray.Direction, WorldToLocal));
        float way = -start.Z / direction.Z;
        var point = start + direction * way;
        return way > 0 ? new(point.X, point.Y) : new(float.PositiveInfinity);
    }

    public override Vector2 CanvasToScreen(Vector2 point)
    {
        var place = Camera.Main?.ToViewport(Vector3.Transform(new Vector3(point, 0), LocalToWorld)) ?? default;
        return new Vector2(place.X, place.Y) * Screen.Size;
    }

    internal override void FitToScreen() => Scale = RasterScale = PixelsPerUnit;

    /// <summary>What is painted on it stays as it is.</summary>
    private protected override void OnMoved() { }
}
