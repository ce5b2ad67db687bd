using System.Numerics;
using Engine;
using Framework;
using Game;
using Game.Tests;
using Sample = Game.Tests.FrameRecorder.Sample;

namespace Benchmarks;

/// <summary>
/// Measures the busiest day of the real game in a hidden 1280 x 720 window: the market in the rain, with 96 books, a
/// thing in every slot, and a crowd in view with its bubbles and offers.
/// </summary>
static class BusyDayBenchmarks
{
    const double ShareLimit = 2, OpeningLimit = 4;      // milliseconds
    const float StockingSeconds = 3;

    /// <summary>
    /// Measures the game's own work, with a driver that accepts commands and draws nothing. A player with a mouse plays
    /// a day at the highest quality and one at the lowest. The first holds every first opening of the process.
    /// </summary>
    public static void MeasureOwnShare()
    {
        using var game = StartGame();
        using var recorder = new FrameRecorder(game);
        using var player = new MousePlayer(game);
        Day[] days = [new(game, player, recorder), new(game, player, recorder)];
        days[0].Play(RenderQuality.High);
        days[1].Play(RenderQuality.Low);

        List<Sample> trade = [.. days.SelectMany(static day => day.Trade)];
        var crowded = trade.FindAll(static frame => frame.Visitors >= TestCrowd.BusyVisitors);
        double share = crowded.Select(static frame => frame.Milliseconds).Order().ElementAt(crowded.Count * 99 / 100);
        Figure.Report($"the game's own share of 99 in 100 of {crowded.Count} crowded frames", share, ShareLimit, "ms");
        List<Sample> speech = [.. days.SelectMany(static day => day.Speech)];
        var speechTimes = speech.Select(static frame => frame.Milliseconds);
        double speechShare = speechTimes.Order().ElementAt(speech.Count * 99 / 100);
        Figure.Report($"    of {speech.Count} frames with a speaker's live portrait", speechShare, ShareLimit, "ms");

        Figure.Report("allocated in a frame in which nothing begins or ends", days[0].SteadyAllocation, 0, "bytes");
        Figure.Report("    on the second day", days[1].SteadyAllocation, 0, "bytes");
        Figure.Report("    during a dialogue", FrameRecorder.GetSteadyAllocation(days[1].Speech), 0, "bytes");

        int calls = days.Max(static day => day.MostDrawCalls);
        Figure.Report($"the most draw calls with up to {TestCrowd.BusyVisitors} visitors in view", calls, 100, "calls");
        Figure.Report("    during a dialogue", speech.Max(static frame => frame.DrawCalls), 100, "calls");

        foreach (var (moment, first) in days[0].LongestFrames)
        {
            Figure.Report($"the longest frame: {moment}", first, OpeningLimit, "ms");
            Figure.Report("    on the second day", days[1].LongestFrames[moment], OpeningLimit, "ms");
        }
    }

    /// <summary>
    /// Measures the way to the place and whole frames there, at low quality and rendered in software.
    /// </summary>
    public static void MeasureInSoftware()
    {
        using var game = StartGame();
        SettingID.Shadows.TrySetValue(ShadowBaseSetting.ShadowSetting.LowQuality);
        ChooseMarket(game);

        game.Click("Stocking_Open_Shop");
        double loading = PlaceBenchmarks.TimeLoading();
        Figure.Report("from \"Open the shop\" to the place", loading, 1200, "ms");

        var camera = MainCamera.transform!.Get<MainCamera>()!;
        game.OpenShop();
        camera.SetCameraEnabled(false);         // drawing the wait for the crowd would take minutes
        game.UntilBusy();
        camera.SetCameraEnabled(true);

        double resting = PlaceBenchmarks.TimeFrames(240).Average();
        double moving = PlaceBenchmarks.TimeFrames(60, Drag).Average();
        Figure.Report("a frame at low quality in software", resting, 1000 / 30.0, "ms");
        Figure.Report("    while the camera moves", moving, 1000 / 20.0, "ms");

        static void Drag() => DragableCamera.Instance!.Delta = Vector2.UnitX * 0.1f;
    }

    static GameHost StartGame()
    {
        GameHost.OpenWindow();
        var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE).GoTo(SceneLoader.MAP_SCENE);
        Rng.Source = new(1);
        TestCrowd.InviteBusyDays();
        return game;
    }

    static void ChooseMarket(GameHost game)
    {
        TestCrowd.PrepareDay(Weather.Rain);
        TestShop.Furnish();
        game.Play(1).ConfirmPopUps().Click(TestCrowd.BusiestPlace).UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);

        // In real time, as a player would: the runtime optimizes the code of every frame meanwhile.
        game.OnFrame += Pace;
        game.Play(1).Hover("Stocking_Open_Shop").Play(StockingSeconds);
        game.OnFrame -= Pace;

        void Pace() => Thread.Sleep(TimeSpan.FromSeconds(game.FrameSeconds));
    }

    /// <summary>One day from map to map, and the frames that it has shown at the place.</summary>
    sealed class Day(GameHost game, Player player, FrameRecorder recorder)
    {
        const float TradeSeconds = 20;          // watched between the first crowd and the first advice
        const float SpeechSeconds = 12;

        readonly List<Sample> allFrames = [];

        /// <summary>The frames in which the player only watches the visitors.</summary>
        public List<Sample> Trade { get; } = [];

        /// <summary>The frames of a dialogue over the crowd: its lines are written and read.</summary>
        public List<Sample> Speech { get; } = [];

        /// <summary>The longest frame of each moment of the day, in milliseconds.</summary>
        public OrderedDictionary<string, double> LongestFrames { get; } = [];

        /// <summary>The most bytes that frame after frame has allocated, in the trade or on a screen at rest.</summary>
        public long SteadyAllocation { get; private set; }

        public int MostDrawCalls => allFrames
            .Where(static frame => frame.Visitors <= TestCrowd.BusyVisitors)
            .Max(static frame => frame.DrawCalls);

        public void Play(RenderQuality quality)
        {
            Screen.Quality = quality;
            ChooseMarket(game);
            game.Click("Stocking_Open_Shop").UntilIn(TestCrowd.BusiestPlace);

            Measure("the doors open", player.OpenDoors);
            Watch(() => game.UntilBusy().Play(TradeSeconds));
            Measure("the escape menu opens", () => game.Press(Key.Escape).Play(0.5f));
            Rest();
            game.Press(Key.Escape);
            Talk();
            GiveAdvice();
            Watch(() => game.Until(static () => Location.Current!.IsTradeOver));

            Measure("the doors close", player.CloseDoors);
            Measure("the sums open", () => game.UntilPhase(LocationStateType.OutroPhase).Play(5));
            Measure("a tooltip opens", ShowTooltip);
            Rest();
            game.Click("Day_Turn_Page").UntilIn(SceneLoader.MAP_SCENE);
            NoteAllocation(Trade);
        }

        void Rest() => NoteAllocation(recorder.Record(() => game.Play(1)));

        void NoteAllocation(List<Sample> frames) =>
            SteadyAllocation = Math.Max(SteadyAllocation, FrameRecorder.GetSteadyAllocation(frames));

        void Talk()
        {
            var runner = DialogManager.Instance!.dialogueRunner;
            Measure("a dialogue begins", () =>
            {
                runner.StartDialogue("Tobias_EightyAgain");
                game.Play(0.5f);
            });
            Speech.AddRange(recorder.Record(() => game.Play(SpeechSeconds)));
            foreach (var frame in Speech) Add("a line is written and read", frame);
            NoteAllocation(Speech);
            Measure("a dialogue ends", () =>
            {
                runner.Stop();
                game.Play(0.5f);
            });
        }

        void GiveAdvice()
        {
            Watch(() => game.Until(static () => Player.Offer is not null));
            Measure("the advice screen opens", () =>
            {
                while (!player.TryAcceptOffer()) game.Until(static () => Player.Offer is not null);
            });

            BookInShelf[] books = [.. Player.ShownPositions.OrderBy(TestAdvice.GetFit).TakeLast(5)];
            Measure("a book is selected", () => Array.ForEach(books, player.Select));
            Rest();
            Measure("a book is recommended", () => player.Recommend(books[^1]));
            Measure("the advice screen closes", () =>
            {
                player.CloseAdvice();
                game.Play(0.5f);
            });
        }

        void ShowTooltip()
        {
            var icon = (UIObject)UIManager.GetScreen<LocationUIManager>().Sums.GetAll<Tooltip>()
                .First(static tooltip => tooltip.Object.IsActiveInWorld).Object;
            SimulatedInput.MoveMouseTo(game.WaitForRestingCentre(icon));
            game.Until(TooltipManager.Instance!.IsShowingTooltip).Play(0.5f);
        }

        /// <summary>Records frames of the trade, and tells those in which a visitor is made from the others.</summary>
        void Watch(Action play)
        {
            int first = recorder.Samples.Count;
            HashSet<int> arrivals = [];
            VisitorSpawner.OnVisitorSpawned += NoteArrival;
            var frames = recorder.Record(play);
            VisitorSpawner.OnVisitorSpawned -= NoteArrival;

            Trade.AddRange(frames);
            foreach (var (i, frame) in frames.Index())
                Add(arrivals.Contains(i) ? "a visitor is made" : "bubbles, offers and sales", frame);

            void NoteArrival(Visitor _) => arrivals.Add(recorder.Samples.Count - first);
        }

        void Measure(string moment, Action play)
        {
            foreach (var frame in recorder.Record(play)) Add(moment, frame);
        }

        void Add(string moment, Sample frame)
        {
            allFrames.Add(frame);
            LongestFrames[moment] = Math.Max(LongestFrames.GetValueOrDefault(moment), frame.Milliseconds);
        }
    }
}
