namespace Engine;

/// <summary>
/// A fragment shader with values for its uniforms. Renderers share materials, so a change affects all that use one.
/// </summary>
public sealed class Material(string fragmentFile = Material.PaintedShaderFile)
{
    /// <summary>The path of the default fragment shader, which gives surfaces the look of gouache on card.</summary>
    public const string PaintedShaderFile = WorldShaders.Folder + "painted.frag";

    const string DepthShaderFile = WorldShaders.Folder + "depth.frag";
    const string RimShaderFile = WorldShaders.Folder + "rim.frag";

    ShaderVariantCache? variants;

    /// <summary>The material that opaque renderers have unless they are given another.</summary>
    public static Material Default { get; } = new();

    /// <summary>The default material of sprites, lines and particles: alpha-blended, with ambient light only.</summary>
    public static Material Transparent { get; } = new(WorldShaders.Folder + "transparent.frag");

    /// <summary>The material's uniform values, which override the global ones.</summary>
    public ShaderValues Values { get; } = [];

    /// <summary>
    /// Returns whether the graphics driver compiles the material's shader. Logs why not; false without a window.
    /// </summary>
    public bool IsSupported()
    {
        if (!Gpu.IsReady) return false;

        try
        {
            Use(ShaderVariant.None, rendererValues: null);
            return true;
        }
        catch (ContentError error)
        {
            Log.Warning($"[Material] {fragmentFile} is not supported: {error.Message}");
            return false;
        }
    }

    /// <summary>Returns a new material with the same shader and a copy of the values.</summary>
    public Material Copy()
    {
        var copy = new Material(fragmentFile);
        copy.Values.CopyFrom(Values);
        return copy;
    }

    /// <summary>Binds and returns a variant of the material's shader, with all its uniforms filled.</summary>
    internal Shader Use(ShaderVariant variant, ShaderValues? rendererValues) =>
        GetVariants(variant).Use(variant, Values, rendererValues);

    ShaderVariantCache GetVariants(ShaderVariant variant)
    {
        if ((variant & ShaderVariant.Depth) != 0) return ShaderVariantCache.ForFile(DepthShaderFile);
        if ((variant & ShaderVariant.Rim) != 0) return ShaderVariantCache.ForFile(RimShaderFile);
        return variants ??= ShaderVariantCache.ForFile(fragmentFile);
    }
}
