using Engine;
using Framework;

namespace Game;

/// <summary>The occasions on which a visitor calls something out. WOM stands for word of mouth.</summary>
public enum BarkType { Purchase, WOM, Failure, NoBooks, NoReachableBooks }

/// <summary>An asset with the short lines that one kind of visitor calls out, in one pool for each occasion.</summary>
public sealed class BarkConfig : Asset
{
    public Dictionary<Genre, BarkPool> authorBarks = [], titleBarks = [];

    public BarkPool purchaseBarks = BarkPool.FromKeys("Barks_Purchase");
    public BarkPool failureBarks = BarkPool.FromKeys("Barks_Failure");
    public BarkPool womBarks = BarkPool.FromKeys("Barks_WOM");
    public BarkPool noBooksBarks = BarkPool.FromKeys("Barks_No_Books");
    public BarkPool unreachableBarks = BarkPool.FromKeys("Barks_No_Books_Reachable");
    public BarkPool noDialogBarks = BarkPool.FromKeys("noDialogBarks");

    /// <summary>Returns the values of the placeholders that every bark may use: "$Genre" and "$Weather".</summary>
    public static BaseReplacementPair[] GetReplacementPairs(Genre genre) =>
    [
        new DynamicReplacementPair(BaseReplacementPair.GENRE, () => Text.Key(genre.ToSpriteKey()).GetProperty()),
        new DynamicReplacementPair(
            BaseReplacementPair.WEATHER,
            static () => Text.Key($"Weather_{WeatherManager.todaysWeather}").GetProperty()),
    ];

    /// <summary>Draws a line about a genre for an occasion. The text is empty if no line is available.</summary>
    public string GetBark(Genre genre, BarkType barkType) => barkType switch
    {
        BarkType.Purchase => GetPurchaseBark(genre),
        BarkType.WOM => GetWordOfMouthBark(genre),
        BarkType.Failure => GetFailureBark(genre),
        BarkType.NoBooks => GetNoBooksBark(genre),
        BarkType.NoReachableBooks => GetUnReachableBooksBark(genre),
        _ => "",
    };

    public string GetPurchaseBark(Genre genre) => Draw(purchaseBarks, genre);
    public string GetWordOfMouthBark(Genre genre) => Draw(womBarks, genre);
    public string GetFailureBark(Genre genre) => Draw(failureBarks, genre);
    public string GetNoBooksBark(Genre genre) => Draw(noBooksBarks, genre);
    public string GetUnReachableBooksBark(Genre genre) => Draw(unreachableBarks, genre);

    /// <summary>Draws a line of small talk, for a visitor who has no dialogue.</summary>
    public string GetNoDialogBarks() => noDialogBarks.GetRandomAvailableBark();

    /// <summary>Gives each genre without a pool of author lines one with the text "Authors_" and its name.</summary>
    public void InitAuthorBarks() => AddMissingPools(authorBarks, "Authors_");

    /// <summary>Gives each genre without a pool of title lines one with the text "Titles_" and its name.</summary>
    public void InitTitleBarks() => AddMissingPools(titleBarks, "Titles_");

    static string Draw(BarkPool pool, Genre genre) => pool.GetRandomAvailableBark(GetReplacementPairs(genre));

    static void AddMissingPools(Dictionary<Genre, BarkPool> pools, string keyPrefix)
    {
        foreach (var genre in GenreUtility.All) pools.TryAdd(genre, BarkPool.FromKeys($"{keyPrefix}{genre}"));
    }
}
