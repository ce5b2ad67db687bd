namespace Engine;

/// <summary>
/// Compiles the permutations of one fragment shader on demand and caches them, one for each combination of variant
/// flags and enabled keywords.
/// </summary>
sealed class ShaderVariantCache
{
    [OutlivesRestart(WorldShaders.StayValid)] static readonly Dictionary<string, ShaderVariantCache> byFile = [];

    // The variant is kept as a number, because precompiled code allocates whenever a dictionary compares an enum.
    readonly Dictionary<(int Variant, int KeywordMask), Shader> shaders = [];
    readonly string fragmentFile;
    readonly (string Define, string ValueName)[] keywords;

    ShaderVariantCache(string fragmentFile)
    {
        this.fragmentFile = fragmentFile;
        keywords = new ShaderSource(fragmentFile).Keywords;
    }

    /// <summary>Returns the shared cache of shader permutations for a fragment shader file.</summary>
    public static ShaderVariantCache ForFile(string fragmentFile)
    {
        if (byFile.TryGetValue(fragmentFile, out var cache)) return cache;

        cache = new(fragmentFile);
        byFile[fragmentFile] = cache;
        return cache;
    }

    /// <summary>
    /// Binds and returns the shader permutation for a variant and for the keywords that the renderer's, the material's
    /// or the global values enable.
    /// </summary>
    public Shader Use(ShaderVariant variant, ShaderValues material, ShaderValues? renderer)
    {
        int keywordMask = 0;
        for (int i = 0; i < keywords.Length; i++)
        {
            if (ShaderValues.Find(keywords[i].ValueName, material, renderer) is not null) keywordMask |= 1 << i;
        }

        var key = ((int)variant, keywordMask);
        if (!shaders.TryGetValue(key, out var shader))
        {
            shader = Compile(variant, keywordMask);
            shaders[key] = shader;
        }

        shader.Use(material, renderer);
        return shader;
    }

    Shader Compile(ShaderVariant variant, int keywordMask)
    {
        var keywordDefines = keywords
            .Where((_, i) => (keywordMask & (1 << i)) != 0)
            .Select(static keyword => keyword.Define);
        string[] variantDefines = variant.ToString().ToUpperInvariant().Split(", ");
        string defines = string.Concat(keywordDefines.Concat(variantDefines).Select(name => $"#define {name}\n"));

        string vertexFile = variant is ShaderVariant.Transparent ? "transparent.vert" : "opaque.vert";
        var shader = new Shader(WorldShaders.Folder + vertexFile, fragmentFile, defines);
        shader.BindUniformBlock("Bones", BoneBuffer.BindingPoint);
        return shader;
    }
}
