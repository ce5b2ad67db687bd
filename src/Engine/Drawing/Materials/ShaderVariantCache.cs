namespace Engine;

/// <summary>How the corners of a shape find their place, and what it is drawn for. Shaders know each by its name in capitals.</summary>
[Flags]
enum ShaderVariant { None = 0, Skinned = 1, Instanced = 2, Transparent = 4, Dyed = 8, Depth = 16, FromAbove = 32, Rim = 64, Mirrored = 128 }

/// <summary>All shaders made from one source: for each variant, and for each set of switches.</summary>
sealed class ShaderVariantCache
{
    public const string WorldFolder = "engine/shaders/world/";

    [OutlivesRestart("compiled shaders stay good")] static readonly Dictionary<string, ShaderVariantCache> families = [];

    readonly Dictionary<(ShaderVariant, int), Shader> shaders = [];
    readonly string file;
    readonly (string Name, string Value)[] switches;

    ShaderVariantCache(string file) => (this.file, switches) = (file, new ShaderSource(file).Keywords);

    public static ShaderVariantCache ForFile(string file)
    {
        if (!families.TryGetValue(file, out var family)) families[file] = family = new(file);
        return family;
    }

    /// <summary>Makes the one ready to draw that fits what the levels say now.</summary>
    public Shader Use(ShaderVariant variant, ShaderValues material, ShaderValues? renderer)
    {
        int thrown = 0;
        for (int i = 0; i < switches.Length; i++)
            if (ShaderValues.Find(switches[i].Value, material, renderer) is not null) thrown |= 1 << i;
        if (!shaders.TryGetValue((variant, thrown), out var shader)) shaders[(variant, thrown)] = shader = Compile(variant, thrown);
        shader.Use(material, renderer);
        return shader;
    }

    Shader Compile(ShaderVariant variant, int thrown)
    {
        var names = switches.Where((_, i) => (thrown >> i & 1) != 0).Select(static it => it.Name).Concat(variant.ToString().ToUpperInvariant().Split(", "));
        var shader = new Shader(WorldFolder + (variant is ShaderVariant.Transparent ? "flat.vert" : "world.vert"), file, string.Concat(names.Select(static name => $"#define {name}\n")));
        shader.BindUniformBlock("Bones", BoneBuffer.BindingPoint);
        return shader;
    }
}
