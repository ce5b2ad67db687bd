namespace Engine;

/// <summary>The value of one shader uniform: floats or a texture. Changed in place, to avoid allocations.</summary>
sealed class ShaderValue
{
    float[] floats = [];

    public ReadOnlySpan<float> Floats => floats;
    public Texture? Texture { get; private set; }

    /// <summary>A counter that rises with each change of a uniform's value, so that shaders can skip uploads.</summary>
    public int Version { get; private set; }

    public void Set(ReadOnlySpan<float> values)
    {
        if (Texture is null && values.SequenceEqual(floats)) return;

        if (floats.Length != values.Length) floats = new float[values.Length];
        values.CopyTo(floats);
        Texture = null;
        Version++;
    }

    public void Set(Texture? texture)
    {
        Texture = texture;
        Version++;
    }

    public void Set(ShaderValue other)
    {
        if (other.Texture is null) Set(other.Floats);
        else Set(other.Texture);
    }
}
