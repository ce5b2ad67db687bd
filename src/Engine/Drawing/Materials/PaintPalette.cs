using System.Numerics;

namespace Engine;

/// <summary>The named colours that meshes refer to by number, so that a season can ink the world anew without building it again.</summary>
public static class PaintPalette
{
    const int Most = 64;

    static readonly Dictionary<int, Colour> replaced = [];
    static (IReadOnlyList<Colour> From, IReadOnlyList<Colour> To, float Share) shown = ([], [], 0);

    /// <summary>From now on another colour takes the place of this paint, whatever the mood. Nothing gives the paint back its own.</summary>
    public static void SetOverride(int number, Colour? colour)
    {
        if (colour is { } other) replaced[number] = other; else replaced.Remove(number);
        SetBlend(shown.From, shown.To, shown.Share);
    }

    /// <summary>All paints in the order of their numbers, on their way to other ones.</summary>
    internal static void SetBlend(IReadOnlyList<Colour> from, IReadOnlyList<Colour> to, float share)
    {
        shown = (from, to, share);
        Span<float> numbers = stackalloc float[Most * 3];
        for (int i = 0; i < from.Count; i++)
        {
            if (!replaced.TryGetValue(i, out var colour)) colour = Colour.Lerp(from[i], to[i], share);
            (numbers[i * 3], numbers[i * 3 + 1], numbers[i * 3 + 2]) = (colour.R, colour.G, colour.B);
        }
        ShaderValues.Global.Set("_Paints", numbers);
    }

    public static Vector3 Get(int number) =>
        ShaderValues.Global.Find("_Paints") is { } all ? new(all.Numbers.Slice(number * 3, 3)) : Vector3.One;
}
