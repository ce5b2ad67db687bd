using System.Numerics;

namespace Engine;

/// <summary>
/// The palette of paint colours that vertices refer to by index, so that a season or an hour can recolour the world
/// without rebuilding any mesh.
/// </summary>
public static class PaintPalette
{
    internal const int MaxPaints = 64;          // the length of the array in opaque.vert

    static readonly Dictionary<int, Colour> overrides = [];
    static (IReadOnlyList<Colour> From, IReadOnlyList<Colour> To, float Blend) current = ([], [], 0);

    /// <summary>
    /// Returns the current RGB colour of an entry in the world's colour palette, or white while no palette is set.
    /// </summary>
    public static Vector3 Get(int index) =>
        ShaderValues.Global.Find("_Paints") is { } palette ? new(palette.Floats.Slice(index * 3, 3)) : Vector3.One;

    /// <summary>
    /// Encodes any colour as a negative paint index, for vertices whose colour is not in the palette. Its 24 bits fit
    /// exactly into the float that a vertex stores.
    /// </summary>
    public static int ToPaintIndex(Colour colour)
    {
        return -1 - (ToByte(colour.R) << 16 | ToByte(colour.G) << 8 | ToByte(colour.B));

        static int ToByte(float channel) => (int)MathF.Round(Math.Clamp(channel, 0, 1) * 255);
    }

    /// <summary>
    /// Overrides one entry of the world's colour palette, so that it no longer changes with the time of day, season or
    /// weather. Null removes the override.
    /// </summary>
    public static void SetOverride(int index, Colour? colour)
    {
        if (colour is null) overrides.Remove(index);
        else overrides[index] = colour.Value;

        SetBlend(current.From, current.To, current.Blend);
    }

    /// <summary>
    /// Sets the colour palette that mesh vertices index to a blend, from 0 to 1, of two lists of colours. Overridden
    /// entries keep their colour.
    /// </summary>
    internal static void SetBlend(IReadOnlyList<Colour> from, IReadOnlyList<Colour> to, float blend)
    {
        current = (from, to, blend);
        Write(from, to, blend, overrides);
    }

    /// <summary>
    /// Sets the colour palette to a list of colours without overridden entries. The next blend or override replaces it.
    /// </summary>
    internal static void SetTemporarily(IReadOnlyList<Colour> colours) => Write(colours, colours, 0, []);

    static void Write(
        IReadOnlyList<Colour> from, IReadOnlyList<Colour> to, float blend, Dictionary<int, Colour> overrides)
    {
        Span<float> rgb = stackalloc float[MaxPaints * 3];
        for (int i = 0; i < from.Count; i++)
        {
            if (!overrides.TryGetValue(i, out var colour)) colour = Colour.Lerp(from[i], to[i], blend);
            rgb[i * 3] = colour.R;
            rgb[i * 3 + 1] = colour.G;
            rgb[i * 3 + 2] = colour.B;
        }
        ShaderValues.Global.Set("_Paints", rgb);
    }
}
