using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>Gets from one picture to the next with as little drawing as can be.</summary>
static class Screenshots
{
    const float Stride = 0.25f;                 // seconds a frame, while the cover closes and opens

    public static GameHost FastForwardTo(this GameHost game, string scene)
    {
        var loading = SceneLoader.LoadScene(scene);
        while (!loading.IsCompleted) Frame.Step(Stride);
        return game.UntilIn(scene);
    }

    public static SKBitmap TakeHighQualityScreenshot(this GameHost game)
    {
        SettingID.AA.TrySetValue(AASetting.MSAA4x);
        Screen.Quality = RenderQuality.High;
        var picture = game.TakeScreenshot();
        Screen.Quality = RenderQuality.Low;
        return picture;
    }
}
