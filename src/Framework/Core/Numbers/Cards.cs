using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Framework;

/// <summary>Random picks from lists, shuffling, and drawing from a list as from a pile of cards.</summary>
public static class Cards
{
    /// <summary>Returns a random entry of a list, or the default value if the list is null or empty.</summary>
    /// <param name="generator">A seeded generator for a repeatable pick, or null for the shared one.</param>
    [return: MaybeNull]
    public static T RandomEntry<T>(IReadOnlyList<T>? list, Random? generator = null)
    {
        if (list is not { Count: > 0 }) return default;
        return list[generator?.Next(list.Count) ?? Rng.Int(0, list.Count)];
    }

    /// <summary>Returns a random entry of a list other than a given one, or null if there is no other entry.</summary>
    public static T? RandomEntryWithout<T>(IEnumerable<T> list, T? item) where T : class =>
        RandomEntry([.. list.Where(other => other != item)]);

    /// <summary>Removes a random entry from a non-empty list and returns it.</summary>
    public static T RemoveRandomEntry<T>(IList<T> list) => TakeAt(list, Rng.Int(0, list.Count));

    /// <summary>Removes the last entry of a draw pile and returns it.</summary>
    public static T Draw<T>(IList<T> drawPile) => TakeAt(drawPile, drawPile.Count - 1);

    /// <summary>Moves the first entry of a draw pile to the end of a discard pile and returns it.</summary>
    public static T Draw<T>(IList<T> drawPile, IList<T> discardPile)
    {
        discardPile.Add(TakeAt(drawPile, 0));
        return discardPile[^1];
    }

    /// <summary>
    /// Returns a random entry of a list with a chance proportional to its weight, or the default value if no weight is
    /// positive.
    /// </summary>
    [return: MaybeNull]
    public static T WeightedEntry<T>(IReadOnlyList<T> list, Func<T, float> weight)
    {
        float[] weights = GetWeights(list, weight);
        return EntryAt(list, weights, Rng.Float(0, weights.Sum()));
    }

    /// <summary>
    /// Picks the entry of a list that a seed selects, in proportion to the weights: the same seed always picks the same
    /// entry. Returns false if no weight is positive.
    /// </summary>
    public static bool TryGetWeightedGenericBySeed<T>(
        IReadOnlyList<T> list, Func<T, float> weight, float seed, [MaybeNullWhen(false)] out T entry)
    {
        float[] weights = GetWeights(list, weight);
        float total = weights.Sum();
        entry = total > 0 ? EntryAt(list, weights, MathF.Abs(seed % total)) : default;
        return total > 0;
    }

    /// <summary>Shuffles a list in place with the Fisher-Yates algorithm.</summary>
    public static void Shuffle<T>(IList<T> list)
    {
        for (int last = list.Count - 1; last > 0; last--)
        {
            int other = Rng.Int(0, last + 1);
            (list[last], list[other]) = (list[other], list[last]);
        }
    }

    /// <summary>Returns a shuffled copy of a sequence.</summary>
    public static List<T> ShuffledDuplicate<T>(IEnumerable<T> list)
    {
        var copy = list.ToList();
        Shuffle(copy);
        return copy;
    }

    static float[] GetWeights<T>(IReadOnlyList<T> list, Func<T, float> weight) =>
        [.. list.Select(item => MathF.Max(0, weight(item)))];

    /// <summary>
    /// Returns the entry at a position between 0 and the sum of the weights, when every entry is as long as its weight.
    /// </summary>
    [return: MaybeNull]
    static T EntryAt<T>(IReadOnlyList<T> list, float[] weights, float position)
    {
        // The last weighted entry takes whatever rounding leaves over.
        int last = Array.FindLastIndex(weights, static weight => weight > 0);
        for (int i = 0; i < last; i++)
        {
            position -= weights[i];
            if (weights[i] > 0 && position <= 0) return list[i];
        }

        return last < 0 ? default : list[last];
    }

    static T TakeAt<T>(IList<T> list, int index)
    {
        var item = list[index];
        list.RemoveAt(index);
        return item;
    }
}
