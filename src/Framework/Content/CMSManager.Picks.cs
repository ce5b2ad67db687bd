using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Framework;

// Weighted random picks among assets. An asset's chance is proportional to its weight.
public static partial class CMSManager
{
    /// <summary>The weight at or above which an asset is certain to win a weighted random pick.</summary>
    public const int MANDATORY_PICK_WEIGHT_THRESHOLD = 1_000_000;

    const int MaxWeightsOnStack = 256;

    /// <summary>The assets whose mandatory weight is in the log. Some are picked in every forecast.</summary>
    static readonly HashSet<object> loggedMandatoryPicks = [];

    /// <summary>
    /// Makes a weighted random pick among the assets of a class that pass a test. The same seed and weights pick the
    /// same asset, and the first asset with a mandatory weight always wins. Returns false if no weight is positive.
    /// </summary>
    public static bool TryGetWeightedAtomBySeed<T>(
        Func<T, bool> where,
        Func<T, int> weight,
        int seed,
        [NotNullWhen(true)] out T? result,
        params ReadOnlySpan<object> filter)
        where T : class
    {
        var atoms = GetIndexedAssets<T>(filter);

        // Each call has its own buffer, because a weight function may make another pick.
        var weights = atoms.Count <= MaxWeightsOnStack ? stackalloc int[atoms.Count] : new int[atoms.Count];
        for (int i = 0; i < atoms.Count; i++)
        {
            if (atoms[i] is not T atom || !where(atom)) continue;

            weights[i] = weight(atom);
            if (weights[i] < MANDATORY_PICK_WEIGHT_THRESHOLD) continue;

            if (loggedMandatoryPicks.Add(atom))
            {
                Log.Message(
                    $"[{atom}] Found a mandatory weight of {weights[i]}. This object will be returned immediately.");
            }

            result = atom;
            return true;
        }

        int index = GetIndexWeighted(weights, seed);
        result = index < 0 ? null : atoms[index] as T;
        return result is not null;
    }

    /// <summary>
    /// Makes an unseeded random pick among the assets of a class, by their own weights. Without a test, the available
    /// assets take part.
    /// </summary>
    public static bool TryGetRandomAtomFromWeight<T>(
        [NotNullWhen(true)] out T? result, Func<T, bool>? where = null, params ReadOnlySpan<object> filter)
        where T : class, IContentAtom, IWeightedAtom
    {
        where ??= static atom => atom.IsAvailable;
        int seed = SeedProvider.Random.GetSeed();
        return TryGetWeightedAtomBySeed(where, static atom => atom.GetWeight(), seed, out result, filter);
    }

    /// <summary>Picks one of the available assets of a class at random, each with the same chance.</summary>
    public static bool TryGetRandomAvailableAtom<T>(
        [NotNullWhen(true)] out T? result, params ReadOnlySpan<object> filter)
        where T : class, IContentAtom
    {
        int seed = SeedProvider.Random.GetSeed();
        return TryGetWeightedAtomBySeed(static atom => atom.IsAvailable, static _ => 1, seed, out result, filter);
    }

    /// <summary>
    /// Clears two parallel lists and fills them with the assets that pass a test and with their weights, for repeated
    /// random picks. If an asset's weight is high enough to guarantee its pick, the lists hold only that asset.
    /// </summary>
    public static void AppendWeightedAtomsWhere<T>(
        Func<T, bool> where, Func<T, int> weight, List<int> weights, List<T> atoms, params ReadOnlySpan<object> filter)
        where T : class
    {
        weights.Clear();
        atoms.Clear();
        foreach (var atom in GetAtomsOfType<T>(filter).Where(where))
        {
            int atomWeight = Math.Max(0, weight(atom));
            bool isMandatory = atomWeight >= MANDATORY_PICK_WEIGHT_THRESHOLD;
            if (isMandatory)
            {
                weights.Clear();
                atoms.Clear();
            }

            weights.Add(atomWeight);
            atoms.Add(atom);
            if (isMandatory) return;
        }
    }

    /// <summary>
    /// Returns the index that a seed picks from a list of weights, or -1 if no weight is positive. Negative weights
    /// count as 0.
    /// </summary>
    public static int GetIndexWeighted(ReadOnlySpan<int> weights, int seed) =>
        GetIndexWeighted(weights, seed, GetTotalWeight(weights));

    /// <summary>
    /// Returns the index that a seed picks from a list of weights, or -1. A total above the sum of the weights leaves a
    /// chance that nothing is picked.
    /// </summary>
    public static int GetIndexWeighted(ReadOnlySpan<int> weights, int seed, int total)
    {
        if (total < 1) return -1;

        // Math.Abs would throw for int.MinValue. Here that seed stays negative and picks the first positive weight.
        int remainder = unchecked(seed < 0 ? -seed : seed) % total;
        for (int i = 0; i < weights.Length; i++)
        {
            if (weights[i] <= 0) continue;

            remainder -= weights[i];
            if (remainder < 0) return i;
        }

        return -1;
    }

    static int GetTotalWeight(ReadOnlySpan<int> weights)
    {
        int total = 0;
        foreach (int weight in weights) total += Math.Max(0, weight);
        return total;
    }
}
