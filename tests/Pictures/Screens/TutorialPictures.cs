using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Takes screenshots of the tutorial's steps, in the order in which a new player sees them, and of one for each device.
/// </summary>
static class TutorialPictures
{
    public static void Render(Album album)
    {
        var (game, gamepad) = (album.Game, album.Gamepad);
        Rng.Source = new(4);
        game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);

        // Day 1
        game.FastForwardTo(album.Place).UntilPhase(LocationStateType.OpeningPhase);
        album.Take("Tutorial-Open", after: 1);
        game.Press(gamepad, GamepadElement.DPadRight);
        album.Take("Tutorial-Open-Gamepad", after: 0.5f);

        ControllerManager.SetController(RealControllerType.KeyboardAndMouse);
        CMSManager.Get<DialogSnippet>("snippet_Isolde_Handover").SetOccured();
        game.OpenShop().Skip(8);
        album.Take("Tutorial-Watch");

        game.SkipUntil(static () => Player.Offer is not null);
        album.Take("Tutorial-Asked", after: 1);
        game.Press(Key.R).Play(1.5f);
        album.Take("Tutorial-Advice");
        game.Press(gamepad, GamepadElement.DPadRight);
        album.Take("Tutorial-Advice-Gamepad", after: 1);
        ControllerManager.SetController(RealControllerType.KeyboardAndMouse);
        game.Click(TestAdvice.ShownBooks.MaxBy(TestAdvice.GetFit)!).Click("Advice_Recommend").Play(1).Click("Advice_Close");

        game.SkipUntil(static () => Location.Current?.currentState >= LocationStateType.ClosingPhase);
        album.Take("Tutorial-Close", after: 6);
        game.CloseShop().TurnPage();

        // Day 2
        game.Click("MarketSquare").Click("Map_Set_Up").UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);
        album.Take("Tutorial-ThreeBooks", after: 1);
        game.Press(gamepad, GamepadElement.DPadRight);
        album.Take("Tutorial-ThreeBooks-Gamepad", after: 1);
        game.Press(Key.Digit1);
        for (int i = 0; i < 3; i++) CMSManager.Get<ScriptableEvent>("event_OnBookPlaced").Invoke();
        album.Take("Tutorial-FullShelves-Keyboard", after: 1);
        ControllerManager.SetController(RealControllerType.Touch);
        album.Take("Tutorial-FullShelves-Touch", after: 1);

        // Day 4
        Date.Today.Add(2);
        game.FastForwardTo(SceneLoader.MAP_SCENE);
        album.Take("Tutorial-Paper", after: 1);
        game.Click("Paper");
        album.Take("Tutorial-Paper-Open", after: 1);
        game.Press(Key.Escape).Play(0.5f);

        // Day 5
        Date.Today.Add(1);
        game.FastForwardTo(SceneLoader.MAP_SCENE);
        album.Take("Tutorial-Travel", after: 1);

        // Day 6, and the first stamp on day 7
        Date.Today.Add(1);
        CMSManager.Get<EquipableItem>("item_Fern").AddToOwned();
        game.FastForwardTo(SceneLoader.MAP_SCENE);
        album.Take("Tutorial-Fern", after: 1);
        game.FastForwardTo(SceneLoader.CUSTOMIZATION_SCREEN_SCENE);
        album.Take("Tutorial-Fern-Furnishing", after: 1);

        CMSManager.Get<Challenge>("challenge_SomethingForEveryone").SetOccured(Challenge.OC_STAMP_COLLECTED);
        game.FastForwardTo(SceneLoader.MAP_SCENE);
        album.Take("Tutorial-Journal", after: 1);

        game.FastForwardTo(album.Place).Skip(0.5f);
        game.AskForAdvice("visitor_ShoreLeave", static request => request.SpokenWishes == 2);
        album.Take("Tutorial-Perfect", after: 1.5f);
    }
}
