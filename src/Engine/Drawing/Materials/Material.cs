namespace Engine;

/// <summary>How surfaces look: a shader, and values for it. Many renderers share one, and whoever changes it changes them all.</summary>
public sealed class Material(string fragmentFile = Material.Painted)
{
    /// <summary>Gouache on card, like everything in the world that has no look of its own.</summary>
    public const string Painted = ShaderFamily.World + "painted.frag";

    ShaderFamily? family;

    /// <summary>What renderers have that were given no other.</summary>
    public static Material Default { get; } = new();

    /// <summary>The same for sprites, lines and particles: their own colours, in the light of the day.</summary>
    public static Material Flat { get; } = new(ShaderFamily.World + "flat.frag");

    public ShaderValues Values { get; } = [];

    public Material Copy()
    {
        var copy = new Material(fragmentFile);
        copy.Values.CopyFrom(Values);
        return copy;
    }

    internal Shader Use(Variant variant, ShaderValues? renderer)
    {
        var shaders = (variant & Variant.Depth) != 0 ? ShaderFamily.Of(ShaderFamily.World + "depth.frag")
            : (variant & Variant.Rim) != 0 ? ShaderFamily.Of(ShaderFamily.World + "rim.frag")
            : family ??= ShaderFamily.Of(fragmentFile);
        return shaders.Use(variant, Values, renderer);
    }
}
