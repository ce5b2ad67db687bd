using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Game;

/// <summary>
/// A taste as two vectors with a slot for each attribute: what a book scores if it has the attribute, and if it lacks
/// it. The wishes are scaled to add up to 1, and the refusals to -1.
/// </summary>
public readonly struct TasteWeights
{
    readonly Slots pos, neg;

    public TasteWeights(ReadOnlySpan<BookTasteEntry> entries)
    {
        float wanted = 0, unwanted = 0;
        foreach (var entry in entries)
        {
            if (entry.IsNegative) unwanted -= entry.weight;
            else wanted += entry.weight;
        }

        foreach (var entry in entries)
        {
            float total = entry.IsNegative ? unwanted : wanted;
            float share = total == 0 ? 0 : entry.weight * (1 / total);
            pos[entry.attribute.index] = share;
            neg[entry.attribute.index] = share * entry.penaltyMultiplier;
        }
    }

    /// <summary>Returns how well a book fits the taste, from -1 to 1. It sells from 0, and delights from 0.5.</summary>
    public float GetSuccessFactor(BookProfile book) => Math.Clamp(MatrixMultiplication(book.weights), -1, 1);

    /// <summary>Returns the unclamped fit of a book's attribute vector to the taste.</summary>
    public float MatrixMultiplication(ReadOnlySpan<float> bookWeights)
    {
        ReadOnlySpan<float> ifPresent = pos, ifAbsent = neg;

        // Vectors of 128 bits, because code with wider ones is not compiled beforehand.
        var sums = Vector128<float>.Zero;
        for (int slot = 0; slot < BookAttribute.SlotCount; slot += Vector128<float>.Count)
        {
            var absent = Vector128.Create(ifAbsent[slot..]);
            sums += absent + Vector128.Create(bookWeights[slot..]) * (Vector128.Create(ifPresent[slot..]) - absent);
        }

        // The lanes are added in order, so that a fit on the edge of 0 rounds the same way on every machine.
        float fit = 0;
        for (int lane = 0; lane < Vector128<float>.Count; lane++) fit += sums[lane];
        return fit;
    }

    [InlineArray(BookAttribute.SlotCount)]
    struct Slots
    {
        float first;
    }
}
