using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A vertex and a fragment shader. Values are set by name; a name the shader does not know is skipped.</summary>
public sealed class Shader
{
    readonly uint id;
    readonly Dictionary<string, int> places = [], units = [];

    /// <param name="defines">Switches for one source that serves several purposes, each on a line of its own.</param>
    public Shader(string vertexFile, string fragmentFile, string defines = "")
    {
        id = Gpu.Gl.CreateProgram();
        Compile(ShaderType.VertexShader, vertexFile, defines);
        Compile(ShaderType.FragmentShader, fragmentFile, defines);
        Gpu.Gl.LinkProgram(id);
        if (Gpu.Gl.GetProgram(id, ProgramPropertyARB.LinkStatus) == 0)
            throw new ContentError(Gpu.Gl.GetProgramInfoLog(id), $"{Path.GetFileName(vertexFile)} with {Path.GetFileName(fragmentFile)}");
    }

    public void Use() => Gpu.Gl.UseProgram(id);

    public void Set(string name, int value) { if (Place(name) is >= 0 and var place) Gpu.Gl.Uniform1(place, value); }
    public void Set(string name, float value) { if (Place(name) is >= 0 and var place) Gpu.Gl.Uniform1(place, value); }
    public void Set(string name, Vector2 value) { if (Place(name) is >= 0 and var place) Gpu.Gl.Uniform2(place, value); }
    public void Set(string name, Vector3 value) { if (Place(name) is >= 0 and var place) Gpu.Gl.Uniform3(place, value); }
    public void Set(string name, Vector4 value) { if (Place(name) is >= 0 and var place) Gpu.Gl.Uniform4(place, value); }
    public void Set(string name, Colour value) => Set(name, value.AsVector);
    public void Set(string name, in Matrix4x4 value) => Set(name, new ReadOnlySpan<Matrix4x4>(in value));
    public void Set(string name, ReadOnlySpan<Vector3> values) { if (Place(name) is >= 0 and var place) Gpu.Gl.Uniform3(place, (uint)values.Length, MemoryMarshal.Cast<Vector3, float>(values)); }
    public void Set(string name, ReadOnlySpan<Vector4> values) { if (Place(name) is >= 0 and var place) Gpu.Gl.Uniform4(place, (uint)values.Length, MemoryMarshal.Cast<Vector4, float>(values)); }
    public void Set(string name, ReadOnlySpan<Matrix4x4> values)
    {
        if (Place(name) is >= 0 and var place) Gpu.Gl.UniformMatrix4(place, (uint)values.Length, false, MemoryMarshal.Cast<Matrix4x4, float>(values));
    }

    public void Set(string name, Texture texture)
    {
        int place = Place(name);
        if (place < 0) return;
        if (!units.TryGetValue(name, out int unit)) units[name] = unit = units.Count;
        Gpu.Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        Gpu.Gl.BindTexture(TextureTarget.Texture2D, texture.Id);
        Gpu.Gl.Uniform1(place, unit);
    }

    int Place(string name)
    {
        if (!places.TryGetValue(name, out int place)) places[name] = place = Gpu.Gl.GetUniformLocation(id, name);
        return place;
    }

    /// <summary>Sources begin without a version; "common.glsl" beside a file is put before it.</summary>
    void Compile(ShaderType type, string file, string defines)
    {
        string common = Path.Combine(Path.GetDirectoryName(file)!, "common.glsl");
        string shared = File.Exists(common) ? File.ReadAllText(common) : "";
        uint part = Gpu.Gl.CreateShader(type);
        Gpu.Gl.ShaderSource(part, $"#version 330 core\n{defines}\n{shared}\n#line 1\n{File.ReadAllText(file)}");
        Gpu.Gl.CompileShader(part);
        if (Gpu.Gl.GetShader(part, ShaderParameterName.CompileStatus) == 0)
            throw new ContentError(Gpu.Gl.GetShaderInfoLog(part), Path.GetFileName(file));
        Gpu.Gl.AttachShader(id, part);
        Gpu.Gl.DeleteShader(part);
    }
}
