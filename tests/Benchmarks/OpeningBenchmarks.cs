using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Benchmarks;

/// <summary>
/// Measures the game's own work when the newspaper, a purchase, the journal and the furnishing of the wagon open, with
/// a driver that accepts commands and draws nothing.
/// </summary>
static class OpeningBenchmarks
{
    const double Limit = 4;                 // milliseconds
    const int Money = 5000;

    /// <summary>Opens everything twice, because the runtime still compiles code at the first opening.</summary>
    public static void Run()
    {
        GameHost.OpenWindow();
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE).GoTo(SceneLoader.MAP_SCENE);
        using var recorder = new FrameRecorder(game);
        Rng.Source = new(1);

        Evening first = new(game, recorder), second = new(game, recorder);
        first.Play(new(20, 0, 1));
        second.Play(new(21, 0, 1));
        foreach (var (moment, milliseconds) in first.LongestFrames)
        {
            Figure.Report($"the longest frame: {moment}", milliseconds, Limit, "ms");
            Figure.Report("    the second time", second.LongestFrames[moment], Limit, "ms");
        }
        Figure.Report("allocated in a frame of a screen at rest", second.SteadyAllocation, 0, "bytes");
    }

    /// <summary>One visit to the newspaper and to the wagon, and the frames that it has shown.</summary>
    sealed class Evening(GameHost game, FrameRecorder recorder)
    {
        /// <summary>The longest frame of each moment, in milliseconds.</summary>
        public OrderedDictionary<string, double> LongestFrames { get; } = [];

        /// <summary>The most bytes that frame after frame has allocated on a screen at rest.</summary>
        public long SteadyAllocation { get; private set; }

        public void Play(Date day)
        {
            _ = GameState.SetDateTo(day);
            Inventory.Instance.money.Set(Money);
            TestShop.Furnish();
            CMSManager.Get<Character>("char_Tobias").SetTalkedTo();
            game.GoTo(SceneLoader.MAP_SCENE).Play(1).ConfirmPopUps();

            Measure("the newspaper opens", () => game.Press(Key.V).Play(2));
            Rest();
            Measure("a box of books is bought and opened", () => game.Click("Box1").Play(1));
            Measure("the books are put away", () => game.Click("Continue").Click("Continue").Play(1));
            Measure("the newspaper closes", () => game.Press(Key.Backspace).Play(1));

            Measure("the journal opens", () => game.Press(Key.I).Play(1));
            Rest();
            Measure("a leaf is turned", () => game.Press(Key.D).Play(1));
            Measure("the journal jumps to a person", () => game.Press(Key.E).Play(1));
            Rest();
            Measure("the journal closes", () => game.Press(Key.Backspace).Play(1));

            game.Click("Furnish").UntilIn(SceneLoader.CUSTOMIZATION_SCREEN_SCENE);
            Measure("the furnishing screen appears", () => game.Play(1));
            Rest();
            Measure("a filter is chosen", () => game.Click("property_Top").Play(0.5f));
            Measure("a thing is picked up", () => game.Click("item_Globe").Play(0.5f));
            Measure("it is put back", () => game.Click(Screen.Size / 2, PointerButton.Right).Play(0.5f));
            Measure("the view changes sides", () => game.Press(Key.Tab).Play(1));
            game.Click("Furnish_Done").UntilIn(SceneLoader.MAP_SCENE);
        }

        void Rest() => SteadyAllocation = Math.Max(
            SteadyAllocation, FrameRecorder.GetSteadyAllocation(recorder.Record(() => game.Play(1))));

        void Measure(string moment, Action play) =>
            LongestFrames[moment] = recorder.Record(play).Max(static frame => frame.Milliseconds);
    }
}
