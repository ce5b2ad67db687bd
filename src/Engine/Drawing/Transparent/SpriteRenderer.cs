using System.Numerics;

namespace Engine;

/// <summary>
/// Draws a texture as a sprite in the world. At scale 1 the sprite is one metre high, with the middle of its lower
/// edge at the object's position.
/// </summary>
public sealed class SpriteRenderer : TransparentRenderer, IContentComponent
{
    public Colour Colour = Colour.White;

    /// <summary>Whether the sprite is a billboard that always turns towards the camera.</summary>
    public bool FacesCamera;

    public override Bounds Bounds
    {
        get
        {
            float halfWidth = Width / 2;
            float halfDepth = FacesCamera ? halfWidth : 0;
            var local = new Bounds(new(-halfWidth, 0, -halfDepth), new(halfWidth, 1, halfDepth));
            return local.Transform(Object.LocalToWorld);
        }
    }

    float Width => Texture is null ? 1 : Texture.Width / (float)Texture.Height;

    internal override void CollectQuads(List<WorldQuad> quads, Camera camera)
    {
        var transform = Object.LocalToWorld;
        var right = FacesCamera ? camera.Object.Right * transform.MaxScale : transform.X.AsVector3();
        var up = FacesCamera ? camera.Object.Up * transform.MaxScale : transform.Y.AsVector3();
        quads.Add(new(transform.Translation - right * Width / 2, right * Width, up, WorldQuad.FullUvRect, Colour));
    }
}
