using System.Numerics;

namespace Engine;

/// <summary>The named colours that meshes refer to by number, so that a season can ink the world anew without building it again.</summary>
static class Paints
{
    const int Most = 64;

    /// <summary>All paints in the order of their numbers, on their way to other ones.</summary>
    public static void Show(IReadOnlyList<Colour> from, IReadOnlyList<Colour> to, float share)
    {
        Span<float> numbers = stackalloc float[Most * 3];
        for (int i = 0; i < from.Count; i++)
        {
            var colour = Colour.Lerp(from[i], to[i], share);
            (numbers[i * 3], numbers[i * 3 + 1], numbers[i * 3 + 2]) = (colour.R, colour.G, colour.B);
        }
        ShaderValues.Global.Set("_Paints", numbers);
    }

    public static Vector3 Get(int number) =>
        ShaderValues.Global.Find("_Paints") is { } all ? new(all.Numbers.Slice(number * 3, 3)) : Vector3.One;
}
