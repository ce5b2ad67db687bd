using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// A vertex and a fragment shader, compiled. Values are set by name, and a name the shader does not know is skipped. Names
/// that begin with "_" follow the three levels of <see cref="ShaderValues"/>; all others belong to whoever draws.
/// </summary>
public sealed class Shader
{
    sealed class Uniform(int place, UniformType type, int count, int unit)
    {
        public readonly int Place = place, Count = count, Unit = unit;
        public readonly UniformType Type = type;
        public float[] First = [];              // what the source says, for when no level has a value
        public ShaderValue? Shown;
        public int ShownVersion;
    }

    readonly uint id;
    readonly Dictionary<string, Uniform> uniforms = [];
    readonly List<(string Name, Uniform Uniform)> followed = [];

    /// <param name="defines">Switches for one source that serves several purposes, each on a line of its own.</param>
    public Shader(string vertexFile, string fragmentFile, string defines = "")
    {
        id = Gpu.Gl.CreateProgram();
        Compile(ShaderType.VertexShader, vertexFile, defines);
        Compile(ShaderType.FragmentShader, fragmentFile, defines);
        Gpu.Gl.LinkProgram(id);
        if (Gpu.Gl.GetProgram(id, ProgramPropertyARB.LinkStatus) == 0)
            throw new ContentError(Gpu.Gl.GetProgramInfoLog(id), $"{Path.GetFileName(vertexFile)} with {Path.GetFileName(fragmentFile)}");
        FindUniforms();
    }

    public void Use() => Gpu.Gl.UseProgram(id);

    /// <summary>Makes the shader ready to draw with what the levels say now.</summary>
    public void Use(ShaderValues? material, ShaderValues? renderer = null)
    {
        Use();
        foreach (var (name, uniform) in followed) Follow(uniform, ShaderValues.Find(name, material, renderer));
    }

    public void Set(string name, int value) { if (Find(name) is { } uniform) Gpu.Gl.Uniform1(uniform.Place, value); }
    public void Set(string name, float value) { if (Find(name) is { } uniform) Gpu.Gl.Uniform1(uniform.Place, value); }
    public void Set(string name, Vector2 value) { if (Find(name) is { } uniform) Gpu.Gl.Uniform2(uniform.Place, value); }
    public void Set(string name, Vector3 value) { if (Find(name) is { } uniform) Gpu.Gl.Uniform3(uniform.Place, value); }
    public void Set(string name, Vector4 value) { if (Find(name) is { } uniform) Gpu.Gl.Uniform4(uniform.Place, value); }
    public void Set(string name, Colour value) => Set(name, value.AsVector);
    public void Set(string name, in Matrix4x4 value) => Set(name, MemoryMarshal.Cast<Matrix4x4, float>(new ReadOnlySpan<Matrix4x4>(in value)));
    public void Set(string name, Texture texture, int index = 0) { if (Find(name) is { } uniform) texture.Bind(uniform.Unit + index); }

    /// <summary>A whole list: as many numbers for each entry as the shader's type has.</summary>
    public void Set(string name, ReadOnlySpan<float> numbers) { if (Find(name) is { } uniform) Upload(uniform, numbers); }

    /// <summary>Where the shader finds a block of values that lies in a buffer.</summary>
    internal void BindUniformBlock(string name, uint slot)
    {
        uint block = Gpu.Gl.GetUniformBlockIndex(id, name);
        if (block != uint.MaxValue) Gpu.Gl.UniformBlockBinding(id, block, slot);
    }

    Uniform? Find(string name) => uniforms.GetValueOrDefault(name);

    static void Follow(Uniform uniform, ShaderValue? value)
    {
        if (uniform.Unit >= 0)
        {
            (value?.Texture ?? Texture.White).Bind(uniform.Unit);       // always: other shaders use the same units
            return;
        }
        int version = value?.Version ?? 0;
        if (value == uniform.Shown && version == uniform.ShownVersion) return;
        (uniform.Shown, uniform.ShownVersion) = (value, version);
        Upload(uniform, value is null ? uniform.First : value.Numbers);
    }

    static void Upload(Uniform uniform, ReadOnlySpan<float> numbers)
    {
        var gl = Gpu.Gl;
        int size = SizeOf(uniform.Type);
        uint count = (uint)Math.Min(uniform.Count, numbers.Length / size);
        if (count == 0) return;
        switch (uniform.Type)
        {
            case UniformType.Float: gl.Uniform1(uniform.Place, count, numbers); break;
            case UniformType.FloatVec2: gl.Uniform2(uniform.Place, count, numbers); break;
            case UniformType.FloatVec3: gl.Uniform3(uniform.Place, count, numbers); break;
            case UniformType.FloatVec4: gl.Uniform4(uniform.Place, count, numbers); break;
            case UniformType.FloatMat4: gl.UniformMatrix4(uniform.Place, count, false, numbers); break;
            default: gl.Uniform1(uniform.Place, (int)numbers[0]); break;
        }
    }

    static int SizeOf(UniformType type) => type switch
    {
        UniformType.FloatVec2 => 2,
        UniformType.FloatVec3 => 3,
        UniformType.FloatVec4 => 4,
        UniformType.FloatMat4 => 16,
        _ => 1,
    };

    void FindUniforms()
    {
        var gl = Gpu.Gl;
        gl.UseProgram(id);
        int units = 0;
        for (uint i = 0; i < gl.GetProgram(id, ProgramPropertyARB.ActiveUniforms); i++)
        {
            string name = gl.GetActiveUniform(id, i, out int count, out UniformType type);
            if (name.EndsWith("[0]", StringComparison.Ordinal)) name = name[..^3];
            int place = gl.GetUniformLocation(id, name);
            if (place < 0) continue;            // it lies in a block
            bool isTexture = type is UniformType.Sampler2D or UniformType.Sampler2DShadow;
            var uniform = uniforms[name] = new(place, type, count, isTexture ? units : -1);
            for (int entry = 0; isTexture && entry < count; entry++) gl.Uniform1(count > 1 ? gl.GetUniformLocation(id, $"{name}[{entry}]") : place, units++);
            if (name[0] != '_') continue;
            followed.Add((name, uniform));
            if (isTexture || count > 1) continue;
            uniform.First = new float[SizeOf(type)];
            gl.GetUniform(id, place, uniform.First.AsSpan());
        }
    }

    void Compile(ShaderType type, string file, string defines)
    {
        var source = new ShaderSource(file);
        uint part = Gpu.Gl.CreateShader(type);
        Gpu.Gl.ShaderSource(part, $"#version 330 core\n{defines}\n{source.Text}");
        Gpu.Gl.CompileShader(part);
        if (Gpu.Gl.GetShader(part, ShaderParameterName.CompileStatus) == 0)
            throw new ContentError(source.WithFileNames(Gpu.Gl.GetShaderInfoLog(part)), Path.GetFileName(file));
        Gpu.Gl.AttachShader(id, part);
        Gpu.Gl.DeleteShader(part);
    }
}
