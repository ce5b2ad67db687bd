using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// A linked OpenGL program of a vertex and a fragment shader. Uniforms whose names begin with an underscore are filled
/// from <see cref="ShaderValues"/>; the caller sets all others by name. Unknown names are ignored.
/// </summary>
public sealed class Shader
{
    const int NoTextureUnit = -1;

    // GLSL versions: that of OpenGL 3.3, and that of OpenGL 4.3 with compute shaders and storage buffers.
    const int BasicVersion = 330, ComputeVersion = 430;

    readonly uint id;
    readonly Dictionary<string, Uniform> uniforms = [];
    readonly List<(string Name, Uniform Uniform)> automaticUniforms = [];       // those filled from ShaderValues
    (ShaderValues? Material, int MaterialGeneration, ShaderValues? Global, int GlobalGeneration) sharedSources;

    /// <summary>Compiles and links a shader program from two GLSL files.</summary>
    /// <param name="defines">Preprocessor lines to put before both sources.</param>
    /// <param name="readsStorageBuffers">Whether the shaders read storage buffers, which needs OpenGL 4.3.</param>
    /// <exception cref="ContentError">A file is missing, or does not compile or link.</exception>
    public Shader(string vertexFile, string fragmentFile, string defines = "", bool readsStorageBuffers = false)
        : this(
            defines,
            readsStorageBuffers ? ComputeVersion : BasicVersion,
            (ShaderType.VertexShader, vertexFile),
            (ShaderType.FragmentShader, fragmentFile))
    {
    }

    Shader(string defines, int version, params (ShaderType Type, string File)[] stages)
    {
        id = Gpu.Gl.CreateProgram();
        foreach (var (type, file) in stages) CompileStage(type, file, $"#version {version} core\n{defines}");

        Gpu.Gl.LinkProgram(id);
        if (Gpu.Gl.GetProgram(id, ProgramPropertyARB.LinkStatus) == 0)
        {
            string files = string.Join(" with ", stages.Select(static stage => Path.GetFileName(stage.File)));
            throw new ContentError(Gpu.Gl.GetProgramInfoLog(id), files);
        }

        ReflectUniforms();
    }

    /// <summary>Compiles a compute shader from a GLSL file. Needs <see cref="Gpu.HasCompute"/>.</summary>
    /// <exception cref="ContentError">The file is missing, or does not compile or link.</exception>
    public static Shader LoadCompute(string file) => new("", ComputeVersion, (ShaderType.ComputeShader, file));

    /// <summary>Binds the shader program without changing its uniforms.</summary>
    public void Use() => Gpu.Gl.UseProgram(id);

    /// <summary>
    /// Binds the shader program and fills its uniforms from a renderer's, a material's and the global values, in that
    /// order of precedence.
    /// </summary>
    public void Use(ShaderValues? material, ShaderValues? renderer = null)
    {
        Use();

        // Most draws share their material, so its values and the global ones are looked up only when they differ.
        var global = ShaderValues.Global;
        var sources = (material, material?.Generation ?? 0, global, global.Generation);
        if (sources != sharedSources)
        {
            sharedSources = sources;
            foreach (var (name, uniform) in automaticUniforms)
                uniform.SharedValue = ShaderValues.Find(name, material, renderer: null);
        }

        foreach (var (name, uniform) in automaticUniforms) Update(uniform, renderer?.Find(name) ?? uniform.SharedValue);
    }

    public void Set(string name, int value)
    {
        if (uniforms.TryGetValue(name, out var uniform)) Gpu.Gl.Uniform1(uniform.Location, value);
    }

    public void Set(string name, float value)
    {
        if (uniforms.TryGetValue(name, out var uniform)) Gpu.Gl.Uniform1(uniform.Location, value);
    }

    public void Set(string name, Vector2 value)
    {
        if (uniforms.TryGetValue(name, out var uniform)) Gpu.Gl.Uniform2(uniform.Location, value);
    }

    public void Set(string name, Vector3 value)
    {
        if (uniforms.TryGetValue(name, out var uniform)) Gpu.Gl.Uniform3(uniform.Location, value);
    }

    public void Set(string name, Vector4 value)
    {
        if (uniforms.TryGetValue(name, out var uniform)) Gpu.Gl.Uniform4(uniform.Location, value);
    }

    public void Set(string name, Colour value) => Set(name, value.AsVector);

    public void Set(string name, in Matrix4x4 value) =>
        Set(name, MemoryMarshal.Cast<Matrix4x4, float>(new ReadOnlySpan<Matrix4x4>(in value)));

    /// <summary>Binds a texture to a sampler uniform, or to one element of a sampler array.</summary>
    public void Set(string name, Texture texture, int index = 0)
    {
        if (uniforms.TryGetValue(name, out var uniform)) texture.Bind(uniform.TextureUnit + index);
    }

    /// <summary>Sets a uniform array from tightly packed floats.</summary>
    public void Set(string name, ReadOnlySpan<float> floats)
    {
        if (uniforms.TryGetValue(name, out var uniform)) Upload(uniform, floats);
    }

    /// <summary>Connects a uniform block, if the shader has it, to a uniform buffer binding point.</summary>
    internal void BindUniformBlock(string name, uint bindingPoint)
    {
        uint block = Gpu.Gl.GetUniformBlockIndex(id, name);
        if (block != uint.MaxValue) Gpu.Gl.UniformBlockBinding(id, block, bindingPoint);
    }

    static void Update(Uniform uniform, ShaderValue? value)
    {
        // Textures are bound every time, because all shaders share the texture units.
        if (uniform.TextureUnit != NoTextureUnit)
        {
            (value?.Texture ?? Texture.White).Bind(uniform.TextureUnit);
            return;
        }

        int version = value?.Version ?? 0;
        if (value == uniform.UploadedValue && version == uniform.UploadedVersion) return;

        uniform.UploadedValue = value;
        uniform.UploadedVersion = version;
        Upload(uniform, value is null ? uniform.DefaultValue : value.Floats);
    }

    static void Upload(Uniform uniform, ReadOnlySpan<float> floats)
    {
        uint count = (uint)Math.Min(uniform.ArrayLength, floats.Length / GetFloatCount(uniform.Type));
        if (count == 0) return;

        var gl = Gpu.Gl;
        switch (uniform.Type)
        {
            case UniformType.Float: gl.Uniform1(uniform.Location, count, floats); break;
            case UniformType.FloatVec2: gl.Uniform2(uniform.Location, count, floats); break;
            case UniformType.FloatVec3: gl.Uniform3(uniform.Location, count, floats); break;
            case UniformType.FloatVec4: gl.Uniform4(uniform.Location, count, floats); break;
            case UniformType.FloatMat4: gl.UniformMatrix4(uniform.Location, count, false, floats); break;
            default: gl.Uniform1(uniform.Location, (int)floats[0]); break;
        }
    }

    static int GetFloatCount(UniformType type) => type switch
    {
        UniformType.FloatVec2 => 2,
        UniformType.FloatVec3 => 3,
        UniformType.FloatVec4 => 4,
        UniformType.FloatMat4 => 16,
        _ => 1,
    };

    void CompileStage(ShaderType type, string file, string header)
    {
        var source = new ShaderSource(file);
        uint stage = Gpu.Gl.CreateShader(type);
        Gpu.Gl.ShaderSource(stage, $"{header}\n{source.Text}");
        Gpu.Gl.CompileShader(stage);
        if (Gpu.Gl.GetShader(stage, ShaderParameterName.CompileStatus) == 0)
            throw new ContentError(source.WithFileNames(Gpu.Gl.GetShaderInfoLog(stage)), Path.GetFileName(file));

        Gpu.Gl.AttachShader(id, stage);
        Gpu.Gl.DeleteShader(stage);
    }

    /// <summary>Lists the program's active uniforms and gives each sampler a texture unit.</summary>
    void ReflectUniforms()
    {
        var gl = Gpu.Gl;
        gl.UseProgram(id);

        int nextTextureUnit = 0;
        for (uint i = 0; i < gl.GetProgram(id, ProgramPropertyARB.ActiveUniforms); i++)
        {
            string name = gl.GetActiveUniform(id, i, out int arrayLength, out UniformType type);
            if (name.EndsWith("[0]", StringComparison.Ordinal)) name = name[..^3];

            int location = gl.GetUniformLocation(id, name);
            if (location < 0) continue;         // a member of a uniform block

            bool isSampler = type is UniformType.Sampler2D or UniformType.Sampler2DShadow;
            var uniform = new Uniform(location, type, arrayLength, isSampler ? nextTextureUnit : NoTextureUnit);
            uniforms[name] = uniform;
            if (isSampler)
            {
                AssignTextureUnits(name, uniform);
                nextTextureUnit += arrayLength;
            }

            if (name[0] == '_') AddAutomaticUniform(name, uniform);
        }
    }

    void AssignTextureUnits(string name, Uniform sampler)
    {
        for (int i = 0; i < sampler.ArrayLength; i++)
        {
            int location = sampler.ArrayLength > 1 ? Gpu.Gl.GetUniformLocation(id, $"{name}[{i}]") : sampler.Location;
            Gpu.Gl.Uniform1(location, sampler.TextureUnit + i);
        }
    }

    void AddAutomaticUniform(string name, Uniform uniform)
    {
        automaticUniforms.Add((name, uniform));
        if (uniform.TextureUnit != NoTextureUnit || uniform.ArrayLength > 1) return;

        uniform.DefaultValue = new float[GetFloatCount(uniform.Type)];
        Gpu.Gl.GetUniform(id, uniform.Location, uniform.DefaultValue.AsSpan());
    }

    /// <summary>An active uniform of a shader program, with the value that was last uploaded to it.</summary>
    sealed class Uniform(int location, UniformType type, int arrayLength, int textureUnit)
    {
        public readonly int Location = location;
        public readonly UniformType Type = type;
        public readonly int ArrayLength = arrayLength;
        public readonly int TextureUnit = textureUnit;

        public float[] DefaultValue = [];       // the initializer in the GLSL source, used while no value is set
        public ShaderValue? SharedValue;        // the last material's value, or else the global one
        public ShaderValue? UploadedValue;
        public int UploadedVersion;
    }
}
