using System.Numerics;
using Engine;
using Game;
using Game.Tests;

namespace Benchmarks;

/// <summary>What it takes to draw the places at their busiest, in a window of 1280 x 720 that nobody sees: a storm at dusk, with all lamps lit.</summary>
static class Places
{
    const float Dusk = 0.8f;

    /// <summary>With the processor for a graphics card.</summary>
    public static void Paint() => Visit(static view =>
    {
        Figure.Report($"{view}: a frame at low quality", Watch(300).Average(), 1000 / 50, "ms");
        var eye = MainCamera.transform!;
        Figure.Report("    while the camera moves", Watch(60, () => eye.Position += Vector3.UnitX * 0.01f).Average(), 1000 / 20, "ms");
    });

    /// <summary>With a driver that takes all orders and carries out none: what is left is the game's own share. Long enough for everybody to come by.</summary>
    public static void Order() => Visit(static view =>
    {
        var (calls, triangles, time) = (0, 0, 0d);
        foreach (var quality in (RenderQuality[])[RenderQuality.High, RenderQuality.Medium, RenderQuality.Low])
        {
            Screen.Quality = quality;
            time = Math.Max(time, Watch(4000, () => (calls, triangles) = (Math.Max(calls, Gpu.DrawCalls), Math.Max(triangles, Gpu.Triangles))).Order().ElementAt(3960));
        }
        Figure.Report($"{view}: the most that a frame asks for, at any quality", calls, 60, "calls");
        Figure.Report("    in all its passes", triangles, 250_000, "tris");
        Figure.Report("    the game's own share of 99 frames in 100", time, 2, "ms");
    });

    /// <summary>From the moment in which the cover begins to open, through the lighting of the lamps.</summary>
    public static void Arrive()
    {
        GameHost.OpenWindow();
        using var game = new GameHost();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        foreach (var (scene, weather) in ((string, string)[])[("Map", "Sunny"), ("Harbour", "Rain"), ("StockingScreen", "Sunny"), ("Park", "Snow"), ("MarketSquare", "Fog")])
        {
            WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>($"weather_{weather}"));
            _ = SceneLoader.LoadScene(scene);
            game.Until(static () => SceneLoader.LoadingState is SceneLoader.SceneLoadingState.FadeIn && UIManager.loadingScreen.Alpha < 1);
            Clock.Scale = 20;
            Figure.Report($"{scene}, {weather}: the longest frame once the cover opens", Watch(300, unmeasured: 0).Max(), 1000 / 25, "ms");
            Clock.Scale = 1;
        }
    }

    static void Visit(Action<string> measure)
    {
        GameHost.OpenWindow();
        using var game = new GameHost();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Date.Today.SetDate(new(9, (int)Date.SeasonEnum.Autumn, 1));
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Storm"));
        foreach (string scene in (string[])["Harbour", "MarketSquare", "Park", SceneLoader.MAIN_MENU_SCENE])
        {
            _ = SceneLoader.LoadScene(scene);
            game.UntilIn(scene);
            GameWorldTimeManager.SetTime(Dusk);
            measure(scene);
        }
    }

    /// <returns>How long each frame took, in milliseconds.</returns>
    static double[] Watch(int frames, Action? afterFrame = null, int unmeasured = 30)
    {
        double[] times = new double[frames];
        for (int frame = -unmeasured; frame < frames; frame++)
        {
            times[Math.Max(0, frame)] = Figure.TimeDrawnFrame();
            if (frame >= -1) afterFrame?.Invoke();
        }
        return times;
    }
}
