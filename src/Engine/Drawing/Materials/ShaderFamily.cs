namespace Engine;

/// <summary>How the corners of a shape find their place.</summary>
enum MeshKind { Still, Skinned, Instanced, Flat }

/// <summary>All shaders made from one source: for each kind of mesh, for colour or depth alone, and for each set of keywords.</summary>
sealed class ShaderFamily
{
    public const string World = "engine/shaders/world/";

    [OutlivesRestart("compiled shaders stay good")] static readonly Dictionary<string, ShaderFamily> families = [];

    readonly Dictionary<(MeshKind, bool, int), Shader> shaders = [];
    readonly string file;
    readonly string[] keywords;

    ShaderFamily(string file) => (this.file, keywords) = (file, new ShaderText(file).Keywords);

    public static ShaderFamily Of(string file)
    {
        if (!families.TryGetValue(file, out var family)) families[file] = family = new(file);
        return family;
    }

    public Shader Get(MeshKind kind, bool isDepthOnly, ShaderValues material)
    {
        int switches = 0;
        for (int i = 0; i < keywords.Length; i++)
            if (!isDepthOnly && (material.Has(keywords[i]) || ShaderValues.Global.Has(keywords[i]))) switches |= 1 << i;
        if (!shaders.TryGetValue((kind, isDepthOnly, switches), out var shader))
            shaders[(kind, isDepthOnly, switches)] = shader = Compile(kind, isDepthOnly, switches);
        return shader;
    }

    Shader Compile(MeshKind kind, bool isDepthOnly, int switches)
    {
        var defines = keywords.Where((_, i) => (switches >> i & 1) != 0).Append(kind.ToString().ToUpperInvariant());
        var shader = new Shader(World + (kind is MeshKind.Flat ? "flat.vert" : "world.vert"), isDepthOnly ? World + "depth.frag" : file, string.Concat(defines.Select(name => $"#define {name}\n")));
        shader.SetBlock("Bones", BoneBuffer.Slot);
        return shader;
    }
}
