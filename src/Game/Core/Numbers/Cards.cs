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
}
