namespace Game;

/// <summary>One part of a taste in books: an attribute, and how much it is wanted or refused.</summary>
public sealed class BookTasteEntry
{
    const float RefusalSortBonus = 0.1f;

    public required BookAttribute attribute;

    /// <summary>What a book with the attribute scores: above 0 if it is wanted, below 0 if it is refused.</summary>
    public float weight = 1;

    /// <summary>Whether the visitor may mention this entry when asking for a book.</summary>
    public bool displayInRequest = true;

    /// <summary>
    /// The share of the weight that a book without the attribute scores. Negative to punish the lack.
    /// </summary>
    public float penaltyMultiplier;

    public bool IsNegative => weight < 0;

    /// <summary>How much having the attribute changes a book's score.</summary>
    public float WeightMagnitude => MathF.Abs(weight - weight * penaltyMultiplier);

    /// <summary>
    /// The entry's rank among those that a request may mention. Of two equals, a refusal comes first.
    /// </summary>
    public float SortMagnitude => WeightMagnitude + (IsNegative ? RefusalSortBonus : 0);

    /// <summary>Returns what a book scores for this entry.</summary>
    public float GetWeight(BookProfile book) => book.HasAttribute(attribute) ? weight : weight * penaltyMultiplier;
}
