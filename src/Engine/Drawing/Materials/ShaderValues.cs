using System.Collections;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A set of shader uniform values and keywords, by name. A renderer's values override its material's, which override
/// the global ones. Names that no shader declares are ignored.
/// </summary>
public sealed class ShaderValues : IEnumerable<string>
{
    readonly Dictionary<string, ShaderValue> values = [];

    /// <summary>The shader values that apply to every draw call unless a material or renderer overrides them.</summary>
    public static ShaderValues Global { get; } = [];

    /// <summary>A counter that rises whenever a name enters or leaves this set, but not when a value changes.</summary>
    internal int Generation { get; private set; }

    // For collection initializers.
    public void Add(string name, float value) => Set(name, value);
    public void Add(string name, Colour value) => Set(name, value);
    public void Add(string name, Texture value) => Set(name, value);

    public void Set(string name, float value) => GetOrAdd(name).Set([value, 0, 0, 0]);
    public void Set(string name, Vector2 value) => GetOrAdd(name).Set([value.X, value.Y, 0, 0]);
    public void Set(string name, Vector3 value) => GetOrAdd(name).Set([value.X, value.Y, value.Z, 0]);
    public void Set(string name, Vector4 value) => GetOrAdd(name).Set([value.X, value.Y, value.Z, value.W]);
    public void Set(string name, Colour value) => GetOrAdd(name).Set([value.R, value.G, value.B, value.A]);

    public void Set(string name, in Matrix4x4 value) =>
        GetOrAdd(name).Set(MemoryMarshal.Cast<Matrix4x4, float>(new ReadOnlySpan<Matrix4x4>(in value)));

    /// <summary>Sets the value of a uniform array from tightly packed floats.</summary>
    public void Set(string name, ReadOnlySpan<float> floats) => GetOrAdd(name).Set(floats);

    /// <summary>Sets the texture of a sampler uniform. Null samples as white.</summary>
    public void Set(string name, Texture? value) => GetOrAdd(name).Set(value);

    /// <summary>Enables or disables a shader keyword, which selects the permutation that defines it.</summary>
    public void SetKeyword(string name, bool isEnabled)
    {
        if (isEnabled) GetOrAdd(name);
        else Remove(name);
    }

    public bool Has(string name) => values.ContainsKey(name);
    public float GetFloat(string name) => GetVector(name).X;

    /// <summary>
    /// Returns the value of a named shader uniform as a vector of four floats, or zero if it is not set.
    /// </summary>
    public Vector4 GetVector(string name) =>
        Find(name) is { Floats.Length: >= 4 } value ? new(value.Floats[..4]) : default;

    public Colour GetColour(string name)
    {
        var vector = GetVector(name);
        return new(vector.X, vector.Y, vector.Z, vector.W);
    }

    public void Remove(string name)
    {
        if (values.Remove(name)) Generation++;
    }

    public void Clear()
    {
        values.Clear();
        Generation++;
    }

    /// <summary>Makes this set equal to another set, by copying its values and removing all others.</summary>
    public void ReplaceWith(ShaderValues other)
    {
        foreach (string name in values.Keys)
        {
            if (!other.Has(name)) Remove(name);
        }

        CopyFrom(other);
    }

    /// <summary>Copies all shader values from another set. Values that only this set has are kept.</summary>
    public void CopyFrom(ShaderValues other)
    {
        foreach (var (name, value) in other.values) GetOrAdd(name).Set(value);
    }

    /// <summary>Enumerates the names of the shader values that are set.</summary>
    public IEnumerator<string> GetEnumerator() => values.Keys.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>
    /// Looks up a shader uniform's value by name: first the renderer's, then the material's, then the global one.
    /// </summary>
    internal static ShaderValue? Find(string name, ShaderValues? material, ShaderValues? renderer) =>
        renderer?.Find(name) ?? material?.Find(name) ?? Global.Find(name);

    internal ShaderValue? Find(string name) => values.GetValueOrDefault(name);

    ShaderValue GetOrAdd(string name)
    {
        if (values.TryGetValue(name, out var value)) return value;

        value = new();
        values[name] = value;
        Generation++;
        return value;
    }
}
