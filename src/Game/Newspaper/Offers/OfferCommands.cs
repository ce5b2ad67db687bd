using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Dialogue commands and functions about the small shop that a character can open in a dialogue, and about gifts of
/// books.
/// </summary>
public static class OfferCommands
{
    static Character? Speaker => DialogManager.Instance?.character;
    static DialogShopManager? Shop => DialogShopManager.dialogShopManager;

    /// <summary>Returns whether the character of the dialogue would have anything to sell.</summary>
    [DialogueFunction]
    public static bool HasSomethingToSell() => HasSomethingToSell(Speaker);

    [DialogueFunction]
    public static bool HasSomethingToSellChar([NameOf<Character>] string characterPath) =>
        HasSomethingToSell(FindCharacter(characterPath));

    /// <summary>Returns whether the player has bought from the character since their shop last opened.</summary>
    [DialogueFunction]
    public static bool HasPlayerBoughtSomethingInThisShop() => HasPlayerBoughtSomethingInShop(Speaker);

    /// <inheritdoc cref="HasPlayerBoughtSomethingInThisShop"/>
    [DialogueFunction]
    public static bool HasPlayerBoughtSomethingInThisShopChar([NameOf<Character>] string characterPath) =>
        HasPlayerBoughtSomethingInShop(FindCharacter(characterPath));

    /// <summary>Sets how many offers the next shop in a dialogue has, or -1 for the usual number.</summary>
    [DialogueCommand]
    public static void SetShopSlotLimit(int limit) => Shop?.SetSlotCountOverride(limit);

    /// <summary>Lowers the prices in the shop of the character of the dialogue by a fraction, such as 0.2.</summary>
    [DialogueCommand]
    public static void DiscountShop(float fraction)
    {
        if (Speaker is { } character) Shop?.Discount(character, fraction);
    }

    /// <summary>Opens the shop of the character of the dialogue, and waits until the player closes it.</summary>
    [DialogueCommand]
    public static IEnumerator OpenShop() => OpenShop(Speaker);

    /// <inheritdoc cref="OpenShop()"/>
    [DialogueCommand]
    public static IEnumerator OpenShopChar([NameOf<Character>] string characterName) =>
        OpenShop(FindCharacter(characterName));

    /// <summary>Gives the player a box of books, and waits until they have seen what is in it.</summary>
    [DialogueCommand]
    public static IEnumerator GiftBooks([NameOf<PurchasableBookBooster>] string purchasableBookBoosterPath)
    {
        string name = purchasableBookBoosterPath;
        if (!CMSManager.TryFindOrWarn<PurchasableBookBooster>("box of books", name, out var box)) yield break;

        box.GiftInstance();
        yield return PopUpDisplayManager.YieldCompleteQueue();
    }

    static Character? FindCharacter(string path) =>
        CMSManager.TryGetFirstByPath<Character>(path, out var character) ? character : null;

    static bool HasSomethingToSell(Character? character) =>
        character is not null && Shop?.CouldCharacterSellSomething(character) == true;

    static bool HasPlayerBoughtSomethingInShop(Character? character) =>
        character is not null
        && character.TryGetOccurence(Character.OC_OPENED_SHOP, out var opening)
        && character.TryGetOccurence(Character.OC_PLAYER_PURCHASED_SOMETHING_FROM, out var purchase)
        && opening.OccuredToday
        && purchase.OccuredToday
        && purchase.realWorldticks > opening.realWorldticks;

    static IEnumerator OpenShop(Character? character)
    {
        if (character is null || Shop is not { } shop) yield break;

        if (!shop.CouldCharacterSellSomething(character))
        {
            Log.Message("Nothing to sell, aborting Shop");
            SetShopSlotLimit(-1);
            yield break;
        }

        try
        {
            shop.SetupShop(character);
            shop.IsOpen = true;
            yield return new Until(() => !shop.IsOpen);
            yield return null;
            yield return PopUpDisplayManager.YieldCompleteQueue();
        }
        finally
        {
            // Also when the dialogue is stopped while the player is still looking.
            shop.IsOpen = false;
            shop.DisposeShop();
        }
    }
}
