using System.Numerics;

namespace Engine;

/// <summary>
/// Where the parts of a line stand: scaled, turned, moved, and then repeated by "copy", "ring" and "mirror" in the order in
/// which these are written.
/// </summary>
static class Placement
{
    public static List<Matrix4x4> GetTransforms(Clause line)
    {
        List<Matrix4x4> places = [First(line)];
        foreach (var modifier in line.Modifiers)
            if (Repeats(modifier) is { } repeats) places = [.. places.SelectMany(place => repeats.Select(repeat => place * repeat))];
        return places;
    }

    /// <summary>How many places there would be.</summary>
    public static double CountCopies(Clause line) => line.Modifiers.Aggregate(1.0, (count, modifier) => count * (Repeats(modifier)?.Count() ?? 1));

    static Matrix4x4 First(Clause line) => GetScaleAndRotation(line) * Matrix4x4.CreateTranslation(line.VectorOf("at"));

    /// <summary>Scaled and turned, but still on its own origin.</summary>
    public static Matrix4x4 GetScaleAndRotation(Clause line)
    {
        var place = Matrix4x4.CreateScale(line.Scale);
        if (line.Get("turn") is { } turn)
        {
            var angles = (turn.Numbers.Count == 1 ? new(0, turn[0], 0) : turn.Vector) * MathF.PI / 180;
            place *= Matrix4x4.CreateRotationX(angles.X) * Matrix4x4.CreateRotationZ(angles.Z) * Matrix4x4.CreateRotationY(angles.Y);
        }
        return place;
    }

    static IEnumerable<Matrix4x4>? Repeats(Clause modifier)
    {
        int count = (int)modifier[0];
        return modifier.Name switch
        {
            "copy" => Enumerable.Range(0, count).Select(i => Matrix4x4.CreateTranslation(new Vector3(modifier[1], modifier[2], modifier[3]) * i)),
            "ring" => Enumerable.Range(0, count).Select(i => Around(modifier.Words.FirstOrDefault("y"), i * MathF.Tau / count)),
            "mirror" => modifier.Words.Aggregate<string, Matrix4x4[]>([Matrix4x4.Identity], static (places, axis) => [.. places, .. places.Select(place => place * Across(axis))]),
            _ => null,
        };
    }

    static Matrix4x4 Around(string axis, float angle) => axis switch
    {
        "x" => Matrix4x4.CreateRotationX(angle),
        "z" => Matrix4x4.CreateRotationZ(angle),
        _ => Matrix4x4.CreateRotationY(angle),
    };

    static Matrix4x4 Across(string axis) => Matrix4x4.CreateScale(axis == "x" ? -1 : 1, axis == "y" ? -1 : 1, axis == "z" ? -1 : 1);
}
