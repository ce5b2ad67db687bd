using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Takes screenshots of the course of one shop day: the doors, the trade and the sums.</summary>
static class ShopDayPictures
{
    const int Visitors = 20;

    /// <summary>The sale bubbles that are on the screen.</summary>
    public static List<SaleBubbleView> Bubbles => World.GetAll<SaleBubbleView>(activeOnly: true);

    public static void Render(Album album)
    {
        var (game, gamepad) = (album.Game, album.Gamepad);
        PrepareTrade(Visitors);
        PlaceThingsToPress();
        game.FastForwardTo(album.Place);
        album.Take("Day-Doors", after: 0.6f);

        game.Click("Open_left");
        album.Take("Day-Doors-Swinging", after: 0.6f);

        game.Press(gamepad, GamepadElement.DPadRight);
        album.Take("Day-Doors-Gamepad", after: 0.5f);

        game.Press(gamepad, GamepadElement.South);
        if (!album.IsFlat) TakeCursors(album);
        TakeEffects(album);
        TakeTrade(album);

        game.Press(Key.Escape);
        album.Take("Day-Menu", after: 0.4f);

        game.Press(Key.Escape).SkipUntil(static () => !CMSManager.Get<ScriptableToggle>("toggle_BookshopOpen").on);
        album.Take("Day-Closing", after: 0.4f);

        game.CloseShop();
        album.Take("Day-Sums-Counting", after: 1.4f);

        game.Skip(2);
        album.Take("Day-Sums");
    }

    /// <summary>Arranges a day with requests for advice, and a missing genre for visitors to remark on.</summary>
    public static void PrepareTrade(int visitors)
    {
        Rng.Source = new(3);
        TestCrowd.Invite(visitors);
        TestCrowd.PrepareDay(Weather.Sunny);
        TestShop.Stock([.. GenreUtility.All.Select(static genre => (genre, genre == Genre.Classic ? 0 : 16))]);
        RecommendationRequestManager.Instance.mayShowRecommendation = (Condition)true;
    }

    static void PlaceThingsToPress()
    {
        foreach (string name in (string[])["item_DeskBell", "item_MoonOnAString"])
        {
            var item = CMSManager.Get<EquipableItem>(name);
            item.AddToOwnedSilent();
            item.ForcePlaceAnywhereInShop();
        }
    }

    /// <summary>Takes screenshots of the gamepad's cursor over things and people, and of the explanations.</summary>
    static void TakeCursors(Album album)
    {
        var game = album.Game;
        game.Play(2).PointAt(album.Gamepad, FindInView<InteractableObject>()!);
        album.Take("Day-Cursor-Thing", after: 0.3f);

        game.SkipUntil(static () => FindInView<VisitorGreetingSystem>() is not null);
        game.PointAt(album.Gamepad, FindInView<VisitorGreetingSystem>()!);
        album.Take("Day-Cursor-Visitor");

        game.Press(album.Gamepad, GamepadElement.Back);
        album.Take("Day-Explanations", after: 0.4f);
        game.Press(album.Gamepad, GamepadElement.Back);

        static NavigatableElement3D? FindInView<T>() where T : Component =>
            World.GetAll<T>(activeOnly: true)
                .Select(static found => found.Object.Get<NavigatableElement3D>()!)
                .FirstOrDefault(static element => element.GetViewportRect().Centre.X is > 0.2f and < 0.8f);
    }

    /// <summary>Takes screenshots of a thing that runs, of the wheel of such things, and of one that rests.</summary>
    static void TakeEffects(Album album)
    {
        var game = album.Game;
        game.Play(1).Press(album.Gamepad, GamepadElement.LeftShoulder);
        album.Take("Day-Effects-Gamepad", after: 2);

        game.Press(album.Gamepad, GamepadElement.RightStickButton);
        album.Gamepad.SetAxis(GamepadElement.LeftStickY, -1);
        album.Take("Day-Effects-Wheel", after: 0.4f);
        album.Gamepad.SetAxis(GamepadElement.LeftStickY, 0);
        game.Press(album.Gamepad, GamepadElement.South).Play(12).Hover("Press");
        album.Take("Day-Effects-Resting", after: 2);
    }

    /// <summary>Takes a screenshot of each kind of bubble, in the order in which the day brings them.</summary>
    static void TakeTrade(Album album)
    {
        List<(string Name, Predicate<SaleBubbleView> IsShown)> moments =
        [
            ("Bark", static view => view.Callout is BarkCard),
            ("Takings", static view => view.Callout is TakingsTag),
            ("Offer", static view => view.Offer.IsLarge),
        ];
        while (moments.Count > 0)
        {
            // Left to chance, a whole day can pass without a bark.
            bool mayBark = moments.Exists(static moment => moment.Name == "Bark");
            foreach (var manager in World.GetAll<SaleManager>()) manager.alwaysShowPrompts = mayBark;
            album.Game.SkipUntil(() => FindShown() >= 0);
            int shown = FindShown();
            string name = moments[shown].Name;
            moments.RemoveAt(shown);

            ControllerManager.SetController(RealControllerType.KeyboardAndMouse);
            album.Take($"Day-{name}", after: 0.5f);
            if (name != "Offer") continue;

            album.Game.Press(album.Gamepad, GamepadElement.DPadUp);
            album.Take("Day-Offer-Gamepad", after: 0.4f);
        }

        int FindShown() => moments.FindIndex(static moment => Bubbles.Exists(moment.IsShown));
    }
}
