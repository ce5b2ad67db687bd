namespace Game;

/// <summary>Rates how hard a request is to answer with the books that are on the shelves.</summary>
public static class RequestDifficulty
{
    public const int MaxLevel = 7;

    const int EmptyShopLevel = 5;
    const float FewShare = 4f / 35, FewerShare = 2f / 35, FewestShare = 1f / 35;
    const float MostShare = 0.75f;

    /// <summary>Returns the difficulty of pleasing a taste with the shelved books, from 1 to 7.</summary>
    public static int GetLevel(BookTasteProfileInstance taste) => GetLevel(
        taste.CountSuccessfulBooksInShop(),
        taste.CountExcitedBooksInShop(),
        Inventory.Instance.shelfManager.totalBooksInShop.Value);

    /// <summary>Returns the difficulty, from 1 to 7, by how many of some books would sell and would delight.</summary>
    public static int GetLevel(int successful, int exciting, int books)
    {
        if (books == 0) return EmptyShopLevel;

        float successShare = (float)successful / books;
        int level = (float)exciting / books <= FewShare ? 4 : 1;
        if (successShare <= FewShare) level++;
        if (successShare <= FewerShare) level++;
        if (successShare <= FewestShare) level++;

        // Among a handful of books, most of which sell, the choice is easy even if none delights.
        if (successShare < MostShare || books > 5) return level;

        return books <= 2 ? 1 : Math.Min(level, 2);
    }
}
