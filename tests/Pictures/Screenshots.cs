using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>Takes screenshots at high quality, and keeps the frames between them few and cheap.</summary>
static class Screenshots
{
    const float LoadingFrameSeconds = 0.25f;

    public static GameHost FastForwardTo(this GameHost game, string scene)
    {
        var loading = SceneLoader.LoadScene(scene);
        while (!loading.IsCompleted) Frame.Step(LoadingFrameSeconds);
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
