using Framework;
using Game;
using Game.Tests;

namespace Soak;

/// <summary>
/// Brings about at random what a player of a soak run cannot do on the screen: deliveries of books, bills, more
/// bookcases and things, and days with no visitors or far too many. It lasts until the game is restarted.
/// </summary>
sealed class Circumstances(Random random, Diary diary, Ledger ledger)
{
    const int WellStocked = 60;

    static readonly float?[] turnouts = [null, null, null, null, null, null, 0, 0.1f, 2.5f];

    readonly Dictionary<LocationVisitorProfile, DynamicFloat> usualTurnouts = CMSManager
        .GetAtomsOfType<LocationVisitorProfile>()
        .ToDictionary(static profile => profile, static profile => profile.dynamicFloat);

    /// <summary>Draws the circumstances of a day, on the map, and saves the run with them.</summary>
    public Task Draw()
    {
        if (Inventory.Instance.TotalBooks() < WellStocked && random.Next(3) == 0) DeliverBooks();
        if (random.Next(10) == 0) TakeAllMoney();
        if (random.Next(150) == 0 && TestShop.TryAddBookcase()) diary.Note("morning", "new bookcase");
        if (random.Next(5) == 0) BringThing();
        DrawTurnout();

        return GameSave.TrySave();
    }

    void DeliverBooks()
    {
        diary.Note("morning", "delivery");
        foreach (var genre in GenreUtility.All)
        {
            int count = random.Next(25);
            Inventory.Instance.AddGenreToStorage(genre, count);
            ledger.BookDelivery(genre, count);
        }
    }

    void TakeAllMoney()
    {
        diary.Note("morning", "no money");
        int marks = Math.Max(0, Inventory.Instance.money);
        Inventory.Instance.money.Add(-marks);
        ledger.BookMarks(-marks);
    }

    /// <summary>Gives the player a thing and places it, if need be instead of another one.</summary>
    void BringThing()
    {
        EquipableItem[] things =
        [
            .. CMSManager.GetAtomsOfType<EquipableItem>()
                .Where(static item => !item.IsPlaced && item.template is not { shelves.Length: > 0 }),
        ];
        if (things.Length == 0) return;

        diary.Note("morning", "new thing");
        var thing = things[random.Next(things.Length)];
        thing.AddToOwnedSilent();
        thing.ForcePlaceAnywhereInShop();
    }

    /// <summary>Sets the share of every profile's visitors that comes, or gives the profiles their own back.</summary>
    void DrawTurnout()
    {
        float? turnout = turnouts[random.Next(turnouts.Length)];
        diary.Note("turnout", turnout is null ? "usual" : $"{turnout:P0}");
        foreach (var (profile, usual) in usualTurnouts) profile.dynamicFloat = turnout is { } share ? share : usual;
    }
}
