using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>A colour as it is stored in files and shown on screen (sRGB, not linear), each part from 0 to 1.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
    : IAdditionOperators<Colour, Colour, Colour>, ISubtractionOperators<Colour, Colour, Colour>, IMultiplyOperators<Colour, Colour, Colour>
{
    public static readonly Colour White = new(1, 1, 1), Black = new(0, 0, 0), Red = new(1, 0, 0), Magenta = new(1, 0, 1), Clear = new(0, 0, 0, 0);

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

    public static Colour operator +(Colour a, Colour b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);
    public static Colour operator -(Colour a, Colour b) => new(a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A);
    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public Vector4 AsVector => new(R, G, B, A);

    /// <summary>Hue as a share of the full circle, from red over green and blue back to red.</summary>
    public (float Hue, float Saturation, float Value) ToHsv()
    {
        float high = MathF.Max(R, MathF.Max(G, B)), spread = high - MathF.Min(R, MathF.Min(G, B));
        if (spread == 0) return (0, 0, high);
        float sixths = high == R ? (G - B) / spread : high == G ? 2 + (B - R) / spread : 4 + (R - G) / spread;
        return ((sixths < 0 ? sixths + 6 : sixths) / 6, spread / high, high);
    }

    public static Colour FromHsv(float hue, float saturation, float value)
    {
        return new(Part(5), Part(3), Part(1));

        float Part(int shift)
        {
            float place = (shift + hue * 6) % 6;
            return value * (1 - saturation * Math.Clamp(MathF.Min(place, 4 - place), 0, 1));
        }
    }

    /// <summary>Amounts of light, for the few rules that add or store those. Drawing never needs them.</summary>
    public Colour ToLinear()
    {
        return new(Part(R), Part(G), Part(B), A);
        static float Part(float stored) => stored <= 0.04045f ? stored / 12.92f : MathF.Pow((stored + 0.055f) / 1.055f, 2.4f);
    }

    public static Colour FromLinear(Colour light)
    {
        return new(Part(light.R), Part(light.G), Part(light.B), light.A);
        static float Part(float amount) => amount <= 0.0031308f ? amount * 12.92f : 1.055f * MathF.Pow(amount, 1 / 2.4f) - 0.055f;
    }
}
