using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The painted ground of a place. It is painted in the perspective of its camera, a little wider than the picture, so that every dot
/// is seen and what is near gets the most of them. A camera that strays further needs a new page.
/// </summary>
public sealed class GroundPage : IDisposable
{
    const float Margin = 0.08f;             // how far the camera may stray, in parts of the picture

    /// <param name="size">Across and into the distance, in metres.</param>
    /// <param name="camera">From the world to the picture, whose corners are at 1 and -1.</param>
    /// <param name="width">Of the picture that the page will be seen in, in dots.</param>
    internal GroundPage(Vector2 size, Vector3 centre, in Matrix4x4 camera, int width, int height)
    {
        (Size, Centre) = (size, centre);
        Vector3 x = new(camera.M11, camera.M31, camera.M41), y = new(camera.M12, camera.M32, camera.M42);
        ProjectionW = new(camera.M14, camera.M34, camera.M44);
        var horizon = new Vector3(centre.X, centre.Z + size.Y / 2, 1);
        float sky = Math.Clamp((1 - Vector3.Dot(y, horizon) / Vector3.Dot(ProjectionW, horizon)) / 2, 0, 0.9f);       // so much of the picture has no ground

        // In whole dots, so that each falls on one dot of the picture: print that lies between two is blurred.
        int side = (int)(width * Margin), top = (int)(height * (sky - Margin)), bottom = (int)(height * (1 + Margin));
        Bitmap = new(width + 2 * side, bottom - top, SKColorType.Rgba8888, SKAlphaType.Premul);
        ProjectionU = ((ProjectionW + x) * width / 2 + ProjectionW * side) / Bitmap.Width;
        ProjectionV = ((ProjectionW - y) * height / 2 - ProjectionW * top) / Bitmap.Height;
    }

    public SKBitmap Bitmap { get; }
    public Vector2 Size { get; }
    public Vector3 Centre { get; }

    /// <summary>
    /// Where a point of the ground is in the picture: the products of (x, z, 1) with Across and with Down, both divided by that with
    /// Depth, from 0, 0 at the upper left to 1, 1.
    /// </summary>
    public Vector3 ProjectionU { get; }
    public Vector3 ProjectionV { get; }
    public Vector3 ProjectionW { get; }

    /// <summary>The paint of its first wash, such as grass or sea, and what that looked like then: it goes on changing with the hours.</summary>
    public (int Paint, Colour Colour)? BaseWash { get; internal set; }

    /// <summary>For drawing in centimetres: x to the right, y towards the viewer.</summary>
    internal SKMatrix CentimetresToPixels
    {
        get
        {
            Vector3 scale = new(0.01f, -0.01f, 1), across = ProjectionU * scale * Bitmap.Width, down = ProjectionV * scale * Bitmap.Height, depth = ProjectionW * scale;
            return new(across.X, across.Y, across.Z, down.X, down.Y, down.Z, depth.X, depth.Y, depth.Z);
        }
    }

    public void Dispose() => Bitmap.Dispose();
}
