using Engine;

namespace Game.Tests;

/// <summary>Takes screenshots of what tells the player about their gains, over different screens.</summary>
static class NoticePictures
{
    public static void Render(Album album)
    {
        var game = album.Game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).Play(0.5f);
        Announce("item_Fern", "Notice-Thing");
        Announce("item_MoonOnAString", "Notice-LongText");
        Announce("location_Park", "Notice-Place");

        game.FastForwardTo(album.Place).Play(1);
        Announce("item_Teapot", "Notice-Shop");

        World.Get<PopUpUIManager>()!.RequestPopUp(CMSManager.Get<EquipableItem>("item_Teapot"));
        album.Take("Notice-Foot", after: 1);

        void Announce(string gain, string picture)
        {
            var asset = CMSManager.Get<Asset>(gain);
            (asset as EquipableItem)?.AddToOwned();
            (asset as LocationTemplate)?.Unlock();
            album.Take(picture, after: 1);
            game.ConfirmPopUps();
        }
    }
}
