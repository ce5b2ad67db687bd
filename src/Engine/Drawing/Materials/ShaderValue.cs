namespace Engine;

/// <summary>A value that shaders read: one to many numbers, or a texture. Changed in place, so that setting it again costs no memory.</summary>
sealed class ShaderValue
{
    float[] numbers = [];

    public ReadOnlySpan<float> Numbers => numbers;
    public Texture? Texture { get; private set; }

    /// <summary>Rises with every change: whoever passed the value on knows whether to do it again.</summary>
    public int Version { get; private set; }

    public void Set(ReadOnlySpan<float> values)
    {
        if (Texture is null && values.SequenceEqual(numbers)) return;
        if (numbers.Length != values.Length) numbers = new float[values.Length];
        values.CopyTo(numbers);
        Texture = null;
        Version++;
    }

    public void Set(Texture? texture) => (Texture, Version) = (texture, Version + 1);

    public void Set(ShaderValue other)
    {
        if (other.Texture is null) Set(other.Numbers); else Set(other.Texture);
    }
}
