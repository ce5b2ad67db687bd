using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>
/// Follows one visitor through a rainy visit: greeted, up the steps frame by frame, and out with a bag.
/// </summary>
/// <param name="words">"German" for that language.</param>
sealed class VisitPictures(GameHost game, List<string> words, Action<SKBitmap, string> write)
{
    const int Columns = 8, Rows = 2;
    const float FastFrameSeconds = 0.1f, FastGameSpeed = 3;
    const int MaxFrames = 400;

    public void Render()
    {
        if (words.Contains("German"))
        {
            var loading = LocalizationManager.Setup("de");
            game.Until(() => loading.IsCompleted);
        }

        Rng.Source = new Random(2);
        TestShop.Fill();
        LookSheets.SetWeather(Weather.Rain);
        game.FastForwardTo(GameScenes.Places.First()).OpenShop().UntilPhase(LocationStateType.VisitorPhase);

        var kind = CMSManager.GetAtomsOfType<VisitorTemplate>().First();
        var visitor = Location.Current!.VisitorSpawnerInstance!.CreateVisitor(kind)!;
        var wagon = World.Get<Wagon>()!;
        FastForward(() => Vector3.Distance(visitor.Object.Position, wagon.Position) < 5.5f);
        Greet(visitor, "Hello");

        game.Until(() => visitor.Object.Position.Y > 0);
        write(FilmFromTheSide(visitor), "Visit-Steps-Up");

        FastForward(() => visitor.animator.GetBool(Visitor.ANIMATOR_SEARCHING));
        visitor.RaiseBought();
        Greet(visitor, "Browsing");

        FastForward(() => !visitor.animator.GetBool(Visitor.ANIMATOR_SEARCHING) && visitor.Object.Position.Y < 0.56f);
        game.Until(() => visitor.Object.Position.Y < 0.5f);
        write(FilmFromTheSide(visitor), "Visit-Steps-Down");
    }

    static void FastForward(Func<bool> until)
    {
        GameTimeManager.SetGameSpeed(FastGameSpeed);
        for (int frame = 0; !until(); frame++)
        {
            if (frame > MaxFrames) throw new TimeoutException("the visitor is stuck");
            Frame.Step(FastFrameSeconds);
        }
        GameTimeManager.SetGameSpeed(1);
    }

    void Greet(Visitor visitor, string moment)
    {
        visitor.Object.GetInChildren<VisitorGreetingSystem>()!.OnClicked();
        for (int i = 0; i < 7; i++) Frame.Step(FastFrameSeconds);
        write(game.TakeHighQualityScreenshot(), $"Visit-{moment}");
    }

    /// <summary>Returns a strip of close views of a visitor, a twelfth of a second apart.</summary>
    SKBitmap FilmFromTheSide(Visitor visitor)
    {
        var target = new RenderTarget(240, 400);
        var strip = new SKBitmap(Columns * target.Width, Rows * target.Height);
        using var canvas = new SKCanvas(strip);
        var side = World.Get<Wagon>()!.Right * 3.2f - World.Get<Wagon>()!.Forward * 1.2f;
        var camera = World.Add(Diorama.CreateCamera(new("", side, default, 36), target));
        camera.Get<Camera>()!.MinAspect = 0;

        for (int i = 0; i < Columns * Rows; i++)
        {
            camera.Position = visitor.Object.Position with { Y = 1.05f } + side;
            game.Play(0.08f);
            using var frame = target.ReadPixels();
            var (x, y) = (i % Columns * target.Width, i / Columns * target.Height);
            canvas.DrawBitmap(frame, x, y, SKSamplingOptions.Default);
        }
        camera.Destroy();
        return strip;
    }
}
