using Engine;
using Framework;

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

        var challenge = CMSManager.Get<Challenge>("challenge_AudienceWithTheGoose");
        challenge.SetActive();
        album.Take("Notice-ChallengeBegins", after: 1);
        game.ConfirmPopUps();
        challenge.SetStampCollected();
        album.Take("Notice-Stamp", after: 1);
        game.ConfirmPopUps();

        game.FastForwardTo(album.Place).Play(1);
        CMSManager.Get<Challenge>("challenge_SomethingForEveryone").SetActive();
        CMSManager.Get<Challenge>("challenge_PearQuestion").SetCompleted();
        album.Take("Notice-ChallengeDone", after: 1);
        game.Play(4).OpenShop().Play(2);

        CMSManager.Get<EquipableItem>("item_GlassFloat").AddToOwned();
        album.Take("Notice-Find", after: 1);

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
