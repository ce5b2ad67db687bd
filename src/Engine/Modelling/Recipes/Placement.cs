using System.Numerics;

namespace Engine;

/// <summary>
/// Computes the transforms of a shape from the modifiers on its line in a model recipe: scale, then rotation, then
/// translation, and then the repetitions "copy", "ring" and "mirror" in their written order.
/// </summary>
public static class Placement
{
    /// <summary>
    /// Returns one transform matrix for each copy of the shape that a line of a 3D model recipe describes.
    /// </summary>
    internal static List<Matrix4x4> GetTransforms(Clause line)
    {
        List<Matrix4x4> transforms = [GetScaleAndRotation(line) * Matrix4x4.CreateTranslation(line.VectorOf("at"))];
        foreach (var modifier in line.Modifiers)
        {
            if (GetRepetitions(modifier) is not { } repetitions) continue;
            transforms = [.. transforms.SelectMany(transform => repetitions.Select(repeat => transform * repeat))];
        }
        return transforms;
    }

    /// <summary>
    /// Returns how many copies of its shape a line of a 3D model recipe makes, without creating them.
    /// </summary>
    internal static double CountCopies(Clause line) =>
        line.Modifiers.Aggregate(1.0, (count, modifier) => count * (GetRepetitions(modifier)?.Count() ?? 1));

    /// <summary>
    /// Returns the scale and rotation matrix from the "scale" and "turn" modifiers of a model recipe line.
    /// </summary>
    internal static Matrix4x4 GetScaleAndRotation(Clause line)
    {
        var scale = Matrix4x4.CreateScale(line.Scale);
        return line.Has("turn") ? scale * GetRotation(GetDegrees(line)) : scale;
    }

    /// <summary>Returns the rotation in world space that a line's "turn" gives an object of its own.</summary>
    public static Quaternion GetWorldRotation(Clause line) => GetWorldRotation(GetDegrees(line));

    /// <summary>
    /// Returns the rotation in world space that "turn" gives an object of its own, by degrees about the recipe's axes.
    /// </summary>
    public static Quaternion GetWorldRotation(Vector3 degrees)
    {
        var rotation = Quaternion.CreateFromRotationMatrix(GetRotation(degrees));
        return new(-rotation.X, -rotation.Y, rotation.Z, rotation.W);          // recipe space is mirrored in z
    }

    /// <summary>
    /// Returns the degrees about x, y and z by which the "turn" modifier of a line rotates its shape.
    /// </summary>
    static Vector3 GetDegrees(Clause line) => line.Get("turn") switch
    {
        null => default,
        { Numbers.Count: 1 } turn => new(0, turn[0], 0),
        { } turn => turn.Vector,
    };

    static Matrix4x4 GetRotation(Vector3 degrees)
    {
        var radians = degrees * MathF.PI / 180;
        return Matrix4x4.CreateRotationX(radians.X)
            * Matrix4x4.CreateRotationZ(radians.Z)
            * Matrix4x4.CreateRotationY(radians.Y);
    }

    /// <summary>
    /// Returns the transforms of the copies that a model recipe's "copy", "ring" or "mirror" modifier makes of a shape,
    /// or null for any other modifier.
    /// </summary>
    static IEnumerable<Matrix4x4>? GetRepetitions(Clause modifier) => modifier.Name switch
    {
        "copy" => GetRow((int)modifier[0], new(modifier[1], modifier[2], modifier[3])),
        "ring" => GetRing((int)modifier[0], modifier.Words.FirstOrDefault("y")),
        "mirror" => GetMirrorImages(modifier.Words),
        _ => null,
    };

    static IEnumerable<Matrix4x4> GetRow(int count, Vector3 spacing) =>
        Enumerable.Range(0, count).Select(i => Matrix4x4.CreateTranslation(spacing * i));

    static IEnumerable<Matrix4x4> GetRing(int count, string axis) =>
        Enumerable.Range(0, count).Select(i => CreateRotation(axis, i * MathF.Tau / count));

    static Matrix4x4[] GetMirrorImages(List<string> axes)
    {
        Matrix4x4[] images = [Matrix4x4.Identity];
        foreach (string axis in axes)
        {
            var mirror = Matrix4x4.CreateScale(axis == "x" ? -1 : 1, axis == "y" ? -1 : 1, axis == "z" ? -1 : 1);
            images = [.. images, .. images.Select(image => image * mirror)];
        }
        return images;
    }

    static Matrix4x4 CreateRotation(string axis, float radians) => axis switch
    {
        "x" => Matrix4x4.CreateRotationX(radians),
        "z" => Matrix4x4.CreateRotationZ(radians),
        _ => Matrix4x4.CreateRotationY(radians),
    };
}
