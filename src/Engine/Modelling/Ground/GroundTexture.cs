using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The painted ground texture of a place, with the projection that maps it onto the ground plane. The texture is
/// painted in the perspective of one camera, one texel for each pixel, with a small margin around the view. A camera
/// that moves beyond the margin needs a new texture.
/// </summary>
public sealed class GroundTexture : IDisposable
{
    const float Margin = 0.08f;                 // on each side, as a fraction of the viewport

    /// <summary>Creates a blank ground texture for a camera and a viewport of the given size in pixels.</summary>
    internal GroundTexture(Vector2 size, Vector3 centre, in Matrix4x4 viewProjection, int width, int height)
    {
        Size = size;
        Centre = centre;

        // The dot products of these with a ground point (x, z, 1) are its clip-space coordinates.
        var clipX = new Vector3(viewProjection.M11, viewProjection.M31, viewProjection.M41);
        var clipY = new Vector3(viewProjection.M12, viewProjection.M32, viewProjection.M42);
        var clipW = new Vector3(viewProjection.M14, viewProjection.M34, viewProjection.M44);

        // The part of the viewport above the far edge of the ground needs no texels.
        var farEdge = new Vector3(centre.X, centre.Z + size.Y / 2, 1);
        float skyFraction = Math.Clamp((1 - Vector3.Dot(clipY, farEdge) / Vector3.Dot(clipW, farEdge)) / 2, 0, 0.9f);

        // Margins of whole pixels align the texels with the pixels; otherwise text on the ground would be blurred.
        int sideMargin = (int)(width * Margin);
        int top = (int)(height * (skyFraction - Margin));
        int bottom = (int)(height * (1 + Margin));
        Bitmap = new(width + 2 * sideMargin, bottom - top, SKColorType.Rgba8888, SKAlphaType.Premul);

        ProjectionU = ((clipW + clipX) * width / 2 + clipW * sideMargin) / Bitmap.Width;
        ProjectionV = ((clipW - clipY) * height / 2 - clipW * top) / Bitmap.Height;
        ProjectionW = clipW;
    }

    public SKBitmap Bitmap { get; }

    /// <summary>The width (along x) and depth (along z) of the ground plane, in metres.</summary>
    public Vector2 Size { get; }

    /// <summary>The world-space centre of the ground plane that the painted ground texture covers.</summary>
    public Vector3 Centre { get; }

    /// <summary>
    /// The first row of the projective mapping from the ground plane to its texture. For a ground point p = (x, z, 1),
    /// u = dot(p, ProjectionU) / dot(p, ProjectionW), from 0 at the left edge to 1.
    /// </summary>
    public Vector3 ProjectionU { get; }

    /// <summary>
    /// The row of the projective matrix from ground plane to ground texture that gives the texture coordinate v, from 0
    /// at the top to 1.
    /// </summary>
    public Vector3 ProjectionV { get; }

    /// <summary>
    /// The row of the projective matrix from ground plane to ground texture that gives the perspective divisor w.
    /// </summary>
    public Vector3 ProjectionW { get; }

    /// <summary>
    /// The palette index of the first area painted on the ground texture, such as grass or sea, and the colour that was
    /// baked in for it. The shader uses both to recolour that area as the time of day changes.
    /// </summary>
    public (int Paint, Colour Colour)? BaseWash { get; internal set; }

    /// <summary>The canvas matrix from ground centimetres (x right, y towards the viewer) to texture pixels.</summary>
    internal SKMatrix CentimetresToPixels
    {
        get
        {
            var toMetres = new Vector3(0.01f, -0.01f, 1);
            var x = ProjectionU * toMetres * Bitmap.Width;
            var y = ProjectionV * toMetres * Bitmap.Height;
            var w = ProjectionW * toMetres;
            return new(x.X, x.Y, x.Z, y.X, y.Y, y.Z, w.X, w.Y, w.Z);
        }
    }

    public void Dispose() => Bitmap.Dispose();
}
