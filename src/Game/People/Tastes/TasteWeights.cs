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

        // Eight partial sums in two vectors of 128 bits, because code with wider ones is not compiled beforehand.
        const int Lanes = 4;
        var (low, high) = (Vector128<float>.Zero, Vector128<float>.Zero);
        for (int slot = 0; slot < BookAttribute.SlotCount; slot += 2 * Lanes)
        {
            low += Fit(slot, bookWeights, ifPresent, ifAbsent);
            high += Fit(slot + Lanes, bookWeights, ifPresent, ifAbsent);
        }

        // The lanes are added in order, so that a fit on the edge of 0 rounds the same way on every machine.
        float fit = 0;
        for (int lane = 0; lane < Lanes; lane++) fit += low[lane];
        for (int lane = 0; lane < Lanes; lane++) fit += high[lane];
        return fit;

        static Vector128<float> Fit(
            int slot, ReadOnlySpan<float> book, ReadOnlySpan<float> ifPresent, ReadOnlySpan<float> ifAbsent)
        {
            var absent = Vector128.Create(ifAbsent[slot..]);
            return absent + Vector128.Create(book[slot..]) * (Vector128.Create(ifPresent[slot..]) - absent);
        }
    }

    [InlineArray(BookAttribute.SlotCount)]
    struct Slots
    {
        float first;
    }
}
