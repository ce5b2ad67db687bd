using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>Picks and shuffles. Give it a generator where the same seed must give the same card.</summary>
public static class Cards
{
    /// <summary>Nothing for a missing or empty list.</summary>
    [return: MaybeNull]
    public static T RandomEntry<T>(IReadOnlyList<T>? list, Random? generator = null) =>
        list is not { Count: > 0 } ? default : list[generator?.Next(list.Count) ?? Rng.Int(0, list.Count)];

    /// <summary>Any but this one: not the same tune twice in a row.</summary>
    public static T? RandomEntryWithout<T>(IEnumerable<T> list, T? item) where T : class => RandomEntry([.. list.Where(other => other != item)]);

    public static T RemoveRandomEntry<T>(IList<T> list) => Take(list, Rng.Int(0, list.Count));

    /// <summary>The last card, which is gone then.</summary>
    public static T Draw<T>(IList<T> drawPile) => Take(drawPile, drawPile.Count - 1);

    /// <summary>The first card, which goes onto the other pile.</summary>
    public static T Draw<T>(IList<T> drawPile, IList<T> discardPile)
    {
        discardPile.Add(Take(drawPile, 0));
        return discardPile[^1];
    }

    /// <summary>Twice the weight is twice the chance. Nothing when nothing has a weight.</summary>
    [return: MaybeNull]
    public static T WeightedEntry<T>(IReadOnlyList<T> list, Func<T, float> weight)
    {
        float[] weights = [.. list.Select(item => MathF.Max(0, weight(item)))];
        float rest = Rng.Float(0, weights.Sum());
        int last = Array.FindLastIndex(weights, static weight => weight > 0);
        for (int i = 0; i < last; i++)
            if ((rest -= weights[i]) < 0) return list[i];
        return last < 0 ? default : list[last];
    }

    public static void Shuffle<T>(IList<T> list)
    {
        for (int last = list.Count - 1; last > 0; last--)
        {
            int other = Rng.Int(0, last + 1);
            (list[last], list[other]) = (list[other], list[last]);
        }
    }

    public static List<T> ShuffledDuplicate<T>(IEnumerable<T> list)
    {
        var copy = list.ToList();
        Shuffle(copy);
        return copy;
    }

    static T Take<T>(IList<T> list, int index)
    {
        var item = list[index];
        list.RemoveAt(index);
        return item;
    }
}
