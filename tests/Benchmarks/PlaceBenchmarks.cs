using System.Numerics;
using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Benchmarks;

/// <summary>Measures drawing the places at their busiest, a storm at dusk, in a hidden 1280 x 720 window.</summary>
static class PlaceBenchmarks
{
    const float Dusk = 0.8f;

    /// <summary>Measures whole frames at low quality, rendered in software.</summary>
    public static void MeasureRendering() => ForEachPlace(static view =>
    {
        Figure.Report($"{view}: a frame at low quality", TimeFrames(300).Average(), 1000 / 50, "ms");
        if (DragableCamera.Instance is not { } camera) return;

        double moving = TimeFrames(60, () => camera.Delta = Vector2.UnitX * 0.1f).Average();
        Figure.Report("    while the camera moves", moving, 1000 / 20, "ms");
    });

    /// <summary>Measures the longest frame from the end of the loading screen until the lamps are lit.</summary>
    public static void MeasureArrival()
    {
        GameHost.OpenWindow();
        using var game = new GameHost();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);

        (string Scene, string Weather)[] route =
        [
            ("Map", "Sunny"), ("Harbour", "Rain"), ("StockingScreen", "Sunny"),
            ("Park", "Snow"), ("MarketSquare", "Fog"),
        ];
        foreach (var (scene, weather) in route)
        {
            Date.Today.Add(1);
            WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>($"weather_{weather}"));
            _ = SceneLoader.LoadScene(scene);
            game.Until(static () => SceneLoader.LoadingState is SceneLoader.SceneLoadingState.FadeIn
                && UIManager.loadingScreen.Alpha < 1);

            Clock.Scale = 20;
            double longest = TimeFrames(300, warmUp: 0).Max();
            Figure.Report($"{scene}, {weather}: the longest frame after the loading screen", longest, 1000 / 25, "ms");
            Clock.Scale = 1;
        }
    }

    /// <summary>Measures the real time from leaving the stocking screen until a place is fully shown.</summary>
    public static void MeasureLoading()
    {
        GameHost.OpenWindow();
        using var game = new GameHost();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        TestCrowd.OpenWrenfold();
        foreach (var location in LocationTemplate.All)
        {
            Date.Today.Add(1);
            GameState.Instance.selectedLocation = location.name;
            game.GoTo(SceneLoader.STOCKING_SCREEN_SCENE).Play(0.5f);

            _ = SceneLoader.LoadLocationScene();
            Figure.Report($"{location.scene}: from \"Open the shop\" to the place", TimeLoading(), 1200, "ms");
        }
    }

    /// <summary>Steps frames in real time until the running scene change has ended, and returns milliseconds.</summary>
    public static double TimeLoading()
    {
        double total = 0, last = 1000 / 60.0;
        for (; SceneLoader.isLoadingScene; total += last) last = Figure.TimeDrawnFrame((float)last / 1000);
        return total;
    }

    /// <summary>Steps frames and returns the duration of each in milliseconds.</summary>
    public static double[] TimeFrames(int frames, Action? afterFrame = null, int warmUp = 30)
    {
        double[] times = new double[frames];
        for (int frame = -warmUp; frame < frames; frame++)
        {
            times[Math.Max(0, frame)] = Figure.TimeDrawnFrame();
            if (frame >= -1) afterFrame?.Invoke();
        }
        return times;
    }

    static void ForEachPlace(Action<string> measure)
    {
        GameHost.OpenWindow();
        using var game = new GameHost();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        TestCrowd.OpenWrenfold();
        Date.Today.SetDate(new(4, (int)Date.SeasonEnum.Autumn, 2));
        foreach (string scene in GameScenes.Places.Append(SceneLoader.MAIN_MENU_SCENE))
        {
            Date.Today.Add(1);                  // a date has only one shop day
            WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Storm"));
            _ = SceneLoader.LoadScene(scene);
            game.UntilIn(scene);
            GameWorldTimeManager.SetTime(Dusk);
            measure(scene);
        }
    }
}
