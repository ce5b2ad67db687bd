namespace Engine;

/// <summary>How surfaces look: a shader, and values for it. Many renderers share one, and whoever changes it changes them all.</summary>
public sealed class Material(string fragmentFile = Material.PaintedShaderFile)
{
    /// <summary>Gouache on card, like everything in the world that has no look of its own.</summary>
    public const string PaintedShaderFile = ShaderVariantCache.WorldFolder + "painted.frag";

    ShaderVariantCache? family;

    /// <summary>What renderers have that were given no other.</summary>
    public static Material Default { get; } = new();

    /// <summary>The same for sprites, lines and particles: their own colours, in the light of the day.</summary>
    public static Material Transparent { get; } = new(ShaderVariantCache.WorldFolder + "flat.frag");

    public ShaderValues Values { get; } = [];

    public Material Copy()
    {
        var copy = new Material(fragmentFile);
        copy.Values.CopyFrom(Values);
        return copy;
    }

    internal Shader Use(ShaderVariant variant, ShaderValues? renderer)
    {
        var shaders = (variant & ShaderVariant.Depth) != 0 ? ShaderVariantCache.ForFile(ShaderVariantCache.WorldFolder + "depth.frag")
            : (variant & ShaderVariant.Rim) != 0 ? ShaderVariantCache.ForFile(ShaderVariantCache.WorldFolder + "rim.frag")
            : family ??= ShaderVariantCache.ForFile(fragmentFile);
        return shaders.Use(variant, Values, renderer);
    }
}
