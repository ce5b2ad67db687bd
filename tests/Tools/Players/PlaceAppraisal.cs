namespace Game.Tests;

/// <summary>Estimates what a day at a place would bring, in marks, with a choice of books on the shelves.</summary>
static class PlaceAppraisal
{
    const float ShareLeftAtNoon = 0.75f;        // of the books, as visitors find fewer and fewer
    const float DeclineAfterFirstBook = 0.18f;
    const float FittingShare = 0.85f;           // of the advice

    /// <param name="shelves">The number of books of each genre.</param>
    public static float GetProfit(LocationTemplate place, int[] shelves)
    {
        var visitors = LocationDemand.GetExpectedVisitors(place).ToList();
        float browsed = visitors.Sum(visitor => visitor.Count * GetBooks(visitor.Template, shelves));
        float advised = FittingShare * Math.Min(visitors.Sum(static visitor => visitor.Count), CountRequests(place));
        return (browsed + advised) * Inventory.MoneyPerBook.GetValue() - place.GetPriceOfAttendance();
    }

    /// <summary>Returns how many visitors of a place may ask for advice today.</summary>
    static float CountRequests(LocationTemplate place)
    {
        Location.Template = place;              // some places have more requests than others
        var requests = RecommendationRequestManager.Instance.recommendationsPerDay;
        float percentage = ExpectedBoosts.Compute()[requests];
        Location.Template = null;
        return requests.valueGetter.GetValue(percentage);
    }

    /// <summary>Returns how many books a visitor is likely to buy.</summary>
    static float GetBooks(VisitorTemplate visitor, int[] shelves)
    {
        float first = GetChance(visitor.preference01), second = GetChance(visitor.preference02);
        if (first < second) (first, second) = (second, first);
        float another = MathF.Max(0, second - DeclineAfterFirstBook);
        return first * (1 + another * (1 + MathF.Max(0, first - 2 * DeclineAfterFirstBook)));

        float GetChance(Genre genre) => genre.IsReal()
            ? SalesCurve.instance.EvaluateNormalized((int)(shelves[(int)genre] * ShareLeftAtNoon), genre)
            : 0.5f;
    }
}
