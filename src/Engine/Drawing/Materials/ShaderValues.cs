using System.Collections;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// What shaders are told, by name. There are three levels with the same names: everything, a material, a renderer. The
/// narrower one wins, and a value removed from it lets the wider one through again. Names that no shader knows do no harm.
/// </summary>
public sealed class ShaderValues : IEnumerable<string>
{
    readonly Dictionary<string, ShaderValue> values = [];

    /// <summary>Holds for every material, also for those made later.</summary>
    public static ShaderValues Global { get; } = [];

    public IEnumerator<string> GetEnumerator() => values.Keys.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void Add(string name, float value) => Set(name, value);
    public void Add(string name, Colour value) => Set(name, value);
    public void Add(string name, Texture value) => Set(name, value);

    public void Set(string name, float value) => Slot(name).Set([value, 0, 0, 0]);
    public void Set(string name, Vector2 value) => Slot(name).Set([value.X, value.Y, 0, 0]);
    public void Set(string name, Vector3 value) => Slot(name).Set([value.X, value.Y, value.Z, 0]);
    public void Set(string name, Vector4 value) => Slot(name).Set([value.X, value.Y, value.Z, value.W]);
    public void Set(string name, Colour value) => Slot(name).Set([value.R, value.G, value.B, value.A]);
    public void Set(string name, in Matrix4x4 value) => Slot(name).Set(MemoryMarshal.Cast<Matrix4x4, float>(new ReadOnlySpan<Matrix4x4>(in value)));

    /// <summary>A whole list: as many numbers for each entry as the shader's type has.</summary>
    public void Set(string name, ReadOnlySpan<float> numbers) => Slot(name).Set(numbers);

    /// <summary>A missing texture shows as plain white.</summary>
    public void Set(string name, Texture? value) => Slot(name).Set(value);

    public bool Has(string name) => values.ContainsKey(name);
    public float GetFloat(string name) => GetVector(name).X;
    public Colour GetColour(string name) => GetVector(name) is var v ? new(v.X, v.Y, v.Z, v.W) : default;
    public Vector4 GetVector(string name) => Find(name) is { Numbers.Length: >= 4 } value ? new(value.Numbers[..4]) : default;
    public Texture? GetTexture(string name) => Find(name)?.Texture;

    /// <summary>Switches a part of the shaders on or off that is compiled only where it is wanted.</summary>
    public void SetKeyword(string name, bool on)
    {
        if (on) Slot(name); else Remove(name);
    }

    public void Remove(string name) => values.Remove(name);
    public void Clear() => values.Clear();

    public void CopyFrom(ShaderValues other)
    {
        foreach (var (name, value) in other.values) Slot(name).Set(value);
    }

    internal ShaderValue? Find(string name) => values.GetValueOrDefault(name);

    internal static ShaderValue? Find(string name, ShaderValues? material, ShaderValues? renderer) => renderer?.Find(name) ?? material?.Find(name) ?? Global.Find(name);

    ShaderValue Slot(string name)
    {
        if (!values.TryGetValue(name, out var value)) values[name] = value = new();
        return value;
    }
}
