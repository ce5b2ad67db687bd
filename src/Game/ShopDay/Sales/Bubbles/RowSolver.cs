namespace Game;

/// <summary>An interval in a row: where its middle is, how wide it is, and how strongly it resists a shift.</summary>
public readonly record struct RowItem(float Centre, float Width, float Weight = 1);

/// <summary>
/// Pushes the intervals of a row apart with the least weighted squared displacement, keeping their order. This is an
/// isotonic regression, solved by pooling adjacent violators.
/// </summary>
public static class RowSolver
{
    const float MinWeight = 1e-6f;

    /// <summary>
    /// Moves the items so that none overlap and all lie between two limits. If they are too wide for that, they stick
    /// out on the right.
    /// </summary>
    public static void Separate(Span<RowItem> items, float min, float max)
    {
        // With the widths to its left taken off each position, "no overlap" means "never decreasing".
        Span<Pool> pools = stackalloc Pool[items.Length];
        int poolCount = 0;
        float totalWidth = 0;
        foreach (var item in items)
        {
            var pool = new Pool(item.Centre - item.Width / 2 - totalWidth, MathF.Max(item.Weight, MinWeight), Count: 1);
            while (poolCount > 0 && pools[poolCount - 1].Mean > pool.Mean) pool = pool.MergeWith(pools[--poolCount]);

            pools[poolCount++] = pool;
            totalWidth += item.Width;
        }

        int index = 0;
        float widthToTheLeft = 0;
        foreach (var pool in pools[..poolCount])
        {
            float start = MathF.Max(min, MathF.Min(pool.Mean, max - totalWidth));
            foreach (ref var item in items.Slice(index, pool.Count))
            {
                item = item with { Centre = start + widthToTheLeft + item.Width / 2 };
                widthToTheLeft += item.Width;
            }
            index += pool.Count;
        }
    }

    /// <summary>A run of items that touch, and so move as one to the weighted mean of their positions.</summary>
    readonly record struct Pool(float Mean, float Weight, int Count)
    {
        public Pool MergeWith(Pool other)
        {
            float weight = Weight + other.Weight;
            return new(float.Lerp(Mean, other.Mean, other.Weight / weight), weight, Count + other.Count);
        }
    }
}
