namespace Game;

/// <summary>How well the books of a genre sell now.</summary>
public static class SaleChance
{
    /// <summary>
    /// Returns the chance in percent that a visitor finds a book of a genre on the shelves as they are stocked now.
    /// <c>None</c> gives 0 and <c>All</c> gives 1.
    /// </summary>
    public static float ToSaleChance(this Genre genre) => genre switch
    {
        Genre.None => 0,
        Genre.All => 1,
        _ => SalesCurve.instance.Evaluate(Inventory.Instance.shelfManager.GetTotalGenreAmount(genre), genre),
    };
}
