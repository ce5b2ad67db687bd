using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>Picks by weight: twice the weight is twice the chance.</summary>
public static partial class CMSManager
{
    /// <summary>A weight from here on is no chance but an order.</summary>
    public const int MANDATORY_PICK_WEIGHT_THRESHOLD = 1_000_000;

    const int MostOnStack = 256;

    /// <summary>The same seed picks the same atom while the weights are the same.</summary>
    public static bool TryGetWeightedAtomBySeed<T>(
        Func<T, bool> where, Func<T, int> weight, int seed, [NotNullWhen(true)] out T? result, params ReadOnlySpan<object> filter) where T : class
    {
        var atoms = AtomsAt<T>(filter);
        var weights = atoms.Count <= MostOnStack ? stackalloc int[atoms.Count] : new int[atoms.Count];      // its own: a weight may ask for another pick
        int index = -1;
        for (int i = 0; i < atoms.Count && index < 0; i++)
        {
            weights[i] = atoms[i] is T atom && where(atom) ? weight(atom) : 0;
            if (weights[i] >= MANDATORY_PICK_WEIGHT_THRESHOLD) index = i;
        }
        if (index < 0) index = GetIndexWeighted(weights, seed);
        else Log.Message($"Found a mandatory weight of {weights[index]}. This object will be returned immediately.");
        result = index < 0 ? null : atoms[index] as T;
        return result is not null;
    }

    public static bool TryGetRandomAtomFromWeight<T>(
        [NotNullWhen(true)] out T? result, Func<T, bool>? where = null, params ReadOnlySpan<object> filter) where T : class, IContentAtom, IWeightedAtom =>
        TryGetWeightedAtomBySeed(where ?? (static atom => atom.IsAvailable), static atom => atom.GetWeight(), SeedProvider.Random.GetSeed(), out result, filter);

    /// <summary>All have the same chance.</summary>
    public static bool TryGetRandomAvailableAtom<T>([NotNullWhen(true)] out T? result, params ReadOnlySpan<object> filter) where T : class, IContentAtom =>
        TryGetWeightedAtomBySeed(static atom => atom.IsAvailable, static _ => 1, SeedProvider.Random.GetSeed(), out result, filter);

    /// <summary>Fills both lists anew, side by side, for callers who pick more than once. A mandatory atom is left alone in them.</summary>
    public static void AppendWeightedAtomsWhere<T>(
        Func<T, bool> where, Func<T, int> weight, List<int> weights, List<T> atoms, params ReadOnlySpan<object> filter) where T : class
    {
        weights.Clear();
        atoms.Clear();
        foreach (var atom in GetAtomsOfType<T>(filter).Where(where))
        {
            int value = Math.Max(0, weight(atom));
            bool isMandatory = value >= MANDATORY_PICK_WEIGHT_THRESHOLD;
            if (isMandatory)
            {
                weights.Clear();
                atoms.Clear();
            }
            weights.Add(value);
            atoms.Add(atom);
            if (isMandatory) return;
        }
    }

    /// <summary>-1 when nothing has a weight. One below 0 counts as none.</summary>
    public static int GetIndexWeighted(ReadOnlySpan<int> weights, int seed)
    {
        int total = 0;
        foreach (int weight in weights) total += Math.Max(0, weight);
        if (total < 1) return -1;
        int rest = unchecked(seed < 0 ? -seed : seed) % total;      // the lowest number of all stays negative, which picks the first
        for (int i = 0; i < weights.Length; i++)
            if (weights[i] > 0 && (rest -= weights[i]) < 0) return i;
        return -1;
    }
}
