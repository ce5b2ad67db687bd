namespace Engine;

/// <summary>
/// The base class of renderers that draw alpha-blended quads, such as sprites and particles. They cast no shadows and
/// get no ink outlines.
/// </summary>
public abstract class TransparentRenderer : Renderer
{
    /// <summary>
    /// The texture of the sprite, line or particles that the renderer draws, or null for plain white.
    /// </summary>
    public Texture? Texture;

    /// <summary>How strongly the ambient light tints the sprite, line or particles, from 0 (unlit) to 1.</summary>
    public float AmbientStrength = 1;

    protected TransparentRenderer()
    {
        IsDynamic = true;
        Materials = [Material.Transparent];
    }

    /// <summary>Returns whether the quads of two renderers can be drawn together.</summary>
    internal bool SharesLookWith(TransparentRenderer other) =>
        Materials is [var material] && other.Materials is [var otherMaterial] && material == otherMaterial
        && Texture == other.Texture
        && AmbientStrength == other.AmbientStrength
        && Values is null && other.Values is null;

    /// <summary>
    /// Appends the textured quads of the sprite, line or particles, as seen by a camera, to a list in drawing order.
    /// </summary>
    internal abstract void CollectQuads(List<WorldQuad> quads, Camera camera);
}
