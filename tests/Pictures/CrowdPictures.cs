using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>Films a crowded day in each place, and writes the frames as one contact sheet a place.</summary>
/// <param name="words">Filters: names of places, and at most one weather.</param>
sealed class CrowdPictures(GameHost game, List<string> words, Action<SKBitmap, string> write)
{
    const int Visitors = 37;
    const int Columns = 3, Rows = 4, FrameWidth = 640;
    const float StartSeconds = 45, SecondsBetweenFrames = 1, StepSeconds = 0.1f;

    public void Render()
    {
        var weather = Enum.GetValues<Weather>().FirstOrDefault(one => words.Contains($"{one}"), Weather.Sunny);
        string[] named = [.. GameScenes.Places.Intersect(words)];
        TestCrowd.Invite(Visitors);

        foreach (string place in named.Length > 0 ? named : GameScenes.Places)
        {
            game.FastForwardTo(SceneLoader.MAP_SCENE);
            Date.Today.Add(1);
            TestCrowd.PrepareDay(weather);
            game.FastForwardTo(place).OpenShop();
            SkipUnseen(StartSeconds);

            using var sheet = Film();
            write(sheet, $"Crowd-{place}-{weather}");
        }
    }

    /// <summary>Plays some seconds without drawing the world, which would take most of the time.</summary>
    static void SkipUnseen(float seconds)
    {
        var camera = MainCamera.transform!.Get<MainCamera>()!;
        camera.SetCameraEnabled(false);
        for (float time = 0; time < seconds; time += StepSeconds) Frame.Step(StepSeconds);
        camera.SetCameraEnabled(true);
    }

    SKBitmap Film()
    {
        var size = new SKSizeI(FrameWidth, (int)(FrameWidth * Screen.Size.Y / Screen.Size.X));
        var sheet = new SKBitmap(size.Width * Columns, size.Height * Rows);
        using var canvas = new SKCanvas(sheet);
        for (int i = 0; i < Columns * Rows; i++)
        {
            SkipUnseen(SecondsBetweenFrames);
            using var picture = game.TakeHighQualityScreenshot();
            using var frame = picture.Resize(size, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            canvas.DrawBitmap(frame, i % Columns * size.Width, i / Columns * size.Height, SKSamplingOptions.Default);
        }
        return sheet;
    }
}
