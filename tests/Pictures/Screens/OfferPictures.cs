using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Takes screenshots of the newspaper's offers, and of the reveals of boxes, a thing and a pitch.</summary>
static class OfferPictures
{
    public static void Render(Album album)
    {
        var (game, gamepad) = (album.Game, album.Gamepad);
        Rng.Source = new(2);
        game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        Inventory.Instance.money.Set(2400);
        _ = GameState.SetDateTo(new(11, 1, 0));
        Age(ShopSystemData.Instance.slotDatas["char_Newspaper Slot: Box3"].instance!);
        Age(ShopSystemData.Instance.slotDatas["char_Newspaper Slot: Thing1"].instance!);
        game.GoTo(SceneLoader.MAP_SCENE).ConfirmPopUps();

        UIManager.GetScreen<NewspaperUIManager>().Open();
        game.Play(1).Hover("Box2");
        album.Take("Offers", after: 0.5f);

        game.Click("Box2");
        album.Take("Offers-Box", after: 2.5f);

        game.Click("Continue").Play(0.5f).Click("Thing1");
        album.Take("Offers-Pitch", after: 1);

        game.Click("Continue").Play(0.5f).ConfirmPopUps().Click("Thing2");
        album.Take("Offers-Thing", after: 1);

        game.Click("Continue").Play(0.5f).Press(gamepad, GamepadElement.DPadUp);
        album.Take("Offers-Sold", after: 0.5f);

        var gift = CMSManager.Get<PurchasableBookBooster>("offer_MysteryBox").CreatePurchasableObjectInstance();
        UIManager.GetScreen<NewspaperUIManager>().GetInChildren<PurchaseWindowUIHandler>()!.StartHandleSale(new(gift));
        album.Take("Offers-Mixed-Opening", after: 1.1f);
        album.Take("Offers-Mixed", after: 2);
    }

    /// <summary>Makes an offer three days old and cheaper.</summary>
    static void Age(PurchasableObjectInstance offer)
    {
        offer.dateOfInsertion.Add(-3);
        offer.ReduceCost(15);
    }
}
