using Engine;
using Framework;

namespace Benchmarks;

/// <summary>Measures text layout and drawing the UI, with software OpenGL in a hidden window.</summary>
static class UIBenchmarks
{
    const int Pictures = 200;

    public static void Run()
    {
        var text = RichText.Parse(
            "The tide is out, the gulls are in, and somebody <b>has to sort the crime novels</b> before the ferry "
            + "comes. You could do worse than start with the thin ones: they are read standing up, and are usually "
            + "back before the tea is cold.");
        Figure.MeasurePerCall("a text of 220 letters shaped into lines", 70,
            () => _ = new TextLayout(text, new(BodyFont.Instance, 28), 500), calls: 1000);

        Window.Open("Benchmarks", 1280, 720, hidden: true);
        MainThread.Install();
        var grid = new Grid { Anchor = Anchors.Fill, CellSize = new(90, 90), Children = [.. Icons()] };
        var screen = new Canvas { Children = [grid] };
        var loadingScreen = World.Add(new Canvas { Order = 1, Children = [new PaperSlider { Value = 1 }] });
        for (int i = 0; i < 100; i++) Figure.TimeDrawnFrame();
        double longest = LongestFrame(PicturePreloader.Preload(screen), loadingScreen);
        Figure.Report($"{Pictures} pictures rasterized behind a loading screen: the longest frame", longest, 16, "ms");

        World.Add(screen);
        Figure.MeasurePerCall($"a frame with {Pictures} pictures, nothing changes", 2000,
            () => Frame.Step(0.016f), calls: 20, bytes: 0);
        Figure.MeasurePerCall("the same, one of them moves", 3000, () =>
        {
            grid.Children[0].LocalAngles += new System.Numerics.Vector3(0, 0, 1);
            Frame.Step(0.016f);
        }, calls: 20);
        World.Clear();
    }

    /// <summary>Creates icons in several sizes, so that each one has to be rasterized separately.</summary>
    static IEnumerable<UIObject> Icons()
    {
        string folder = Path.Combine(AppContext.BaseDirectory, "content", "pictures", "icons");
        string[] names = [.. Directory.GetFiles(folder, "*.svg").Select(Path.GetFileNameWithoutExtension).Order()!];
        for (int i = 0; i < Pictures; i++)
        {
            var icon = new Image("icons/" + names[i % names.Length]) { Size = new(40 + i / names.Length * 20) };
            yield return new UIObject { Children = [icon] };
        }
    }

    static double LongestFrame(Task work, Canvas loadingScreen)
    {
        double longest = 0;
        while (!work.IsCompleted)
        {
            ((PaperSlider)loadingScreen.Children[0]).Value = Random.Shared.NextSingle();
            longest = Math.Max(longest, Figure.TimeDrawnFrame());
            Thread.Sleep(5);
        }
        return longest;
    }
}
