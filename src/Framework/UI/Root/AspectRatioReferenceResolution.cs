using System.Numerics;

namespace Framework;

/// <summary>A row of a UI scaling table: the canvas reference resolution to use for one screen aspect ratio.</summary>
public readonly record struct AspectRatioReferenceResolution(float aspectRatio, Vector2 referenceResolution)
{
    /// <summary>
    /// Interpolates the reference resolution for an aspect ratio from a table, clamping at the table's ends.
    /// </summary>
    /// <param name="table">Rows in ascending order of aspect ratio.</param>
    public static Vector2 GetClosestReferenceResolution(
        IReadOnlyList<AspectRatioReferenceResolution> table, float aspect)
    {
        for (int i = 1; i < table.Count; i++)
        {
            var (lower, upper) = (table[i - 1], table[i]);
            if (aspect <= lower.aspectRatio) return lower.referenceResolution;
            if (aspect > upper.aspectRatio) continue;

            float fraction = (aspect - lower.aspectRatio) / (upper.aspectRatio - lower.aspectRatio);
            return Vector2.Lerp(lower.referenceResolution, upper.referenceResolution, fraction);
        }

        return table[^1].referenceResolution;
    }
}
