using System.Globalization;

namespace Game.Tests;

/// <summary>The median of a figure over many games, and the range within which eight games in ten lie.</summary>
public readonly record struct Spread(int Median, int Low, int High)
{
    public static Spread Of(IEnumerable<int> values)
    {
        int[] sorted = [.. values.Order()];
        return new(sorted[sorted.Length / 2], sorted[sorted.Length / 10], sorted[^(sorted.Length / 10 + 1)]);
    }

    /// <summary>Reads what <see cref="ToString"/> writes: "430 (118-590)", or "2" where all games are alike.</summary>
    public static Spread Parse(string text)
    {
        int[] numbers = [.. text.Split([' ', '(', '-', ')'], StringSplitOptions.RemoveEmptyEntries)
            .Select(static number => int.Parse(number, CultureInfo.InvariantCulture))];
        return numbers is [var median, var low, var high] ? new(median, low, high) : new(numbers[0], numbers[0], numbers[0]);
    }

    public bool Contains(int value) => value >= Low && value <= High;

    public override string ToString() => Low == High ? $"{Median}" : $"{Median} ({Low}-{High})";
}
