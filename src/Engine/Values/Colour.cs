using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>A colour as it is stored in files and shown on screen (sRGB, not linear), each part from 0 to 1.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1), Black = new(0, 0, 0), Red = new(1, 0, 0), Clear = new(0, 0, 0, 0);

    /// <summary>A known name, or #RRGGBB, or #RRGGBBAA.</summary>
    public static implicit operator Colour(string text) =>
        TryParse(text, out var colour) ? colour : throw new FormatException($"'{text}' is no colour");

    public static bool TryParse(string text, out Colour colour)
    {
        colour = text switch { "red" => Red, "white" => White, "black" => Black, _ => default };
        if (colour != default) return true;
        if (text.Length is not (7 or 9) || text[0] != '#' || !uint.TryParse(text.AsSpan(1), NumberStyles.HexNumber, null, out uint bits)) return false;
        if (text.Length == 7) bits = bits << 8 | 255;
        colour = new((bits >> 24) / 255f, (bits >> 16 & 255) / 255f, (bits >> 8 & 255) / 255f, (bits & 255) / 255f);
        return true;
    }

    public static Colour Lerp(Colour from, Colour to, float share) =>
        new(float.Lerp(from.R, to.R, share), float.Lerp(from.G, to.G, share), float.Lerp(from.B, to.B, share), float.Lerp(from.A, to.A, share));

    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public Vector4 AsVector => new(R, G, B, A);
}
