using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Takes screenshots of the furnishing screen with many things: its cards, one in hand, and the layouts.
/// </summary>
static class FurnishingPictures
{
    public static void Render(Album album)
    {
        var (game, gamepad) = (album.Game, album.Gamepad);
        GiveThings();
        game.FastForwardTo(SceneLoader.CUSTOMIZATION_SCREEN_SCENE).Play(0.5f);
        album.Take("Furnishing-All");

        game.Click("property_Top").Click("item_JarOfHumbugs");
        SimulatedInput.MoveMouseTo(Screen.Size * new System.Numerics.Vector2(0.6f, 0.64f));
        album.Take("Furnishing", after: 0.5f);

        game.Click("property_Layouts");
        game.Press(gamepad, GamepadElement.DPadRight).Press(gamepad, GamepadElement.DPadRight);
        album.Take("Furnishing-Layouts", after: 0.5f);

        game.Press(gamepad, GamepadElement.DPadRight).Press(gamepad, GamepadElement.South);
        album.Take("Furnishing-Rename", after: 0.5f);

        game.GoTo(SceneLoader.MAP_SCENE).GoTo(SceneLoader.CUSTOMIZATION_SCREEN_SCENE).Play(0.5f);
        GameHost.Find<UIObject>("item_JarOfHumbugs").Get<NavigatableElement>()!.SetSelected();
        game.Press(gamepad, GamepadElement.South);
        album.Take("Furnishing-Gamepad", after: 0.5f);

        game.Press(gamepad, GamepadElement.South).Play(0.3f);
        album.Take("Furnishing-Placed");
        game.GoTo(SceneLoader.MAP_SCENE).GoTo(SceneLoader.CUSTOMIZATION_SCREEN_SCENE).Play(0.5f);
        ControllerManager.SetController(RealControllerType.Touch);
        game.Tap("property_Top").Play(0.5f).Tap("item_JarOfHumbugs");
        album.Take("Furnishing-Touch", after: 0.7f);
    }

    static void GiveThings()
    {
        foreach (var item in CMSManager.GetAtomsOfType<EquipableItem>()) item.AddToOwnedSilent();
        Newable<EquipableItem>.Instance.Add(CMSManager.Get<EquipableItem>("item_TableLamp"));
        Newable<EquipableItem>.Instance.Add(CMSManager.Get<EquipableItem>("item_WallMap"));
        TestShop.Furnish();

        foreach (string name in (string[])["Rainy days", "@Harbour", "For Pim"])
            ShopPresetManager.Instance.CreatePresetForCurrentShop().name = name;
    }
}
