namespace Game.Tests;

/// <summary>Takes screenshots of the furnishing screen: its cards and filters, a thing in hand, and the layouts.</summary>
static class FurnishingPictures
{
    public static void Render(Album album)
    {
        var game = album.Game;
        GiveThings(game);

        game.FastForwardTo(SceneLoader.CUSTOMIZATION_SCREEN_SCENE).Play(0.5f);
        album.Take("Furnishing");

        game.Click("property_Top").Hover("item_Teapot");
        album.Take("Furnishing-Filter", after: 0.5f);

        game.Click("property_Layouts");
        album.Take("Furnishing-Layouts", after: 0.5f);
    }

    static void GiveThings(GameHost game)
    {
        game.FastForwardTo(SceneLoader.MAP_SCENE);
        foreach (var item in CMSManager.GetAtomsOfType<EquipableItem>()) item.AddToOwnedSilent();
        Newable<EquipableItem>.Instance.Add(CMSManager.Get<EquipableItem>("item_TableLamp"));
        foreach (string name in (string[])["item_Globe", "item_Teapot", "item_CuckooClock", "item_Armchair"])
            CMSManager.Get<EquipableItem>(name).PlaceAnywhereInShop();

        foreach (string name in (string[])["Rainy days", "@Harbour", "For Pim"])
            ShopPresetManager.Instance.CreatePresetForCurrentShop().name = name;
    }
}
