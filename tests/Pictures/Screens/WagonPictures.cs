using Engine;

namespace Game.Tests;

/// <summary>Takes screenshots of a fully furnished wagon, on the furnishing screen and at a place.</summary>
static class WagonPictures
{
    static readonly (string Item, string Slot)[] furniture =
    [
        ("Armchair", "Floor1"), ("SeaChest", "Floor2"), ("TableLamp", "TopSeaChest"),
        ("Globe", "Top1"), ("Fern", "Top2"), ("Teapot", "Top3"), ("DeskBell", "Top4"),
        ("CuckooClock", "Wall1"), ("Barometer", "Wall2"), ("PortraitOfAColonel", "Wall3"),
        ("MoonOnAString", "Hanging1"), ("PaperBirds", "Hanging2"), ("ShipsLantern", "Hanging3"),
        ("Hopscotch", "Outside1"), ("HonestyBox", "Outside2"),
    ];

    public static void Render(Album album)
    {
        var game = album.Game;
        TestShop.Fill();
        Furnish();

        game.FastForwardTo(SceneLoader.CUSTOMIZATION_SCREEN_SCENE).Play(0.5f);
        album.Take("Wagon-Inside");

        game.Press(Key.Tab).Play(0.6f);
        album.Take("Wagon-Outside");

        game.FastForwardTo("Harbour").OpenShop().Play(3);
        album.Take("Wagon-Harbour");
    }

    /// <summary>Puts a thing into every slot of the wagon.</summary>
    public static void Furnish()
    {
        foreach (var (item, slot) in furniture)
        {
            var thing = CMSManager.Get<EquipableItem>($"item_{item}");
            thing.AddToOwnedSilent();
            thing.PlaceAt(CMSManager.Get<SlotReference>($"slot_{slot}"));
        }
    }
}
