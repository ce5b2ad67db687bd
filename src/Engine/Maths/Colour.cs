using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>An RGBA colour in sRGB space (not linear), with each channel from 0 to 1.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1) :
    IAdditionOperators<Colour, Colour, Colour>,
    ISubtractionOperators<Colour, Colour, Colour>,
    IMultiplyOperators<Colour, Colour, Colour>
{
    public static readonly Colour White = new(1, 1, 1);
    public static readonly Colour Black = new(0, 0, 0);
    public static readonly Colour Red = new(1, 0, 0);
    public static readonly Colour Magenta = new(1, 0, 1);
    public static readonly Colour Clear = new(0, 0, 0, 0);

    public Vector4 AsVector => new(R, G, B, A);

    /// <summary>Parses a colour written as #RRGGBB, #RRGGBBAA, "red", "white" or "black".</summary>
    /// <exception cref="FormatException">The text is none of these.</exception>
    public static implicit operator Colour(string text) =>
        TryParse(text, out var colour) ? colour : throw new FormatException($"'{text}' is not a colour");

    /// <summary>Parses a colour written as #RRGGBB, #RRGGBBAA, "red", "white" or "black"; false if invalid.</summary>
    public static bool TryParse(string text, out Colour colour)
    {
        colour = text switch { "red" => Red, "white" => White, "black" => Black, _ => default };
        if (colour != default) return true;

        if (text.Length is not (7 or 9) || text[0] != '#') return false;
        if (!uint.TryParse(text.AsSpan(1), NumberStyles.HexNumber, null, out uint rgba)) return false;
        if (text.Length == 7) rgba = rgba << 8 | 255;

        colour = new((rgba >> 24) / 255f, (rgba >> 16 & 255) / 255f, (rgba >> 8 & 255) / 255f, (rgba & 255) / 255f);
        return true;
    }

    public static Colour Lerp(Colour from, Colour to, float amount) => new(
        float.Lerp(from.R, to.R, amount),
        float.Lerp(from.G, to.G, amount),
        float.Lerp(from.B, to.B, amount),
        float.Lerp(from.A, to.A, amount));

    public static Colour operator +(Colour a, Colour b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);
    public static Colour operator -(Colour a, Colour b) => new(a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A);
    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>Converts the colour to hue, saturation and value, each from 0 to 1. A hue of 0 is red.</summary>
    public (float Hue, float Saturation, float Value) ToHsv()
    {
        float max = MathF.Max(R, MathF.Max(G, B));
        float chroma = max - MathF.Min(R, MathF.Min(G, B));
        if (chroma == 0) return (0, 0, max);

        float sector;                       // the hue in sixths of the circle
        if (max == R) sector = (G - B) / chroma;
        else if (max == G) sector = 2 + (B - R) / chroma;
        else sector = 4 + (R - G) / chroma;
        if (sector < 0) sector += 6;

        return (sector / 6, chroma / max, max);
    }

    /// <summary>Creates an opaque colour from hue, saturation and value, each from 0 to 1.</summary>
    public static Colour FromHsv(float hue, float saturation, float value)
    {
        return new(Channel(5), Channel(3), Channel(1));

        float Channel(int sectorOffset)
        {
            float sector = (sectorOffset + hue * 6) % 6;
            return value * (1 - saturation * Math.Clamp(MathF.Min(sector, 4 - sector), 0, 1));
        }
    }

    /// <summary>Converts the colour from sRGB to linear space. Rendering works in sRGB and never needs this.</summary>
    public Colour ToLinear()
    {
        return new(Decode(R), Decode(G), Decode(B), A);

        static float Decode(float srgb) => srgb <= 0.04045f ? srgb / 12.92f : MathF.Pow((srgb + 0.055f) / 1.055f, 2.4f);
    }
}
