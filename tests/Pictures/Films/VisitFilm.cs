/*
 * Creates one visitor and moves the game on to chosen moments of the visit, for two single
 * pictures and two contact sheets. Render waits on the visitor's position or animator with
 * SkipUntil, which does not draw the world; Greet and FilmFromTheSide then play and picture what
 * follows. The order matters, since each wait begins where the step before it ended.
 */
using System.Numerics;
using Engine;
using Framework;
using SkiaSharp;

namespace Game.Tests;

/// <summary>
/// Follows one visitor through a rainy visit: greeted, up the steps frame by frame, and out with a bag.
/// </summary>
static class VisitFilm
{
    const int Frames = 16, Columns = 8, FrameWidth = 240, FrameHeight = 400;
    const float SecondsBetweenFrames = 0.08f;

    public static void Render(Album album)
    {
        var game = album.Game;
        Rng.Source = new(2);
        TestCrowd.PrepareDay(Weather.Rain);
        game.FastForwardTo(album.Place).OpenShop().UntilPhase(LocationStateType.VisitorPhase);
        game.FrameSeconds = SecondsBetweenFrames / 2;

        var kind = CMSManager.Get<VisitorTemplate>("visitor_LastMinute");
        var visitor = Location.Current!.VisitorSpawnerInstance!.CreateVisitor(kind)!;
        var wagon = World.Get<Wagon>()!;
        game.SkipUntil(() => Vector3.Distance(visitor.Object.Position, wagon.Position) < 5.5f);
        Greet("Hello");

        game.SkipUntil(() => visitor.Object.Position.Y > 0);
        album.Write(FilmFromTheSide(game, visitor), "Visit-Steps-Up");

        game.SkipUntil(() => visitor.animator.GetBool(Person.ANIMATOR_SEARCHING));
        visitor.RaiseBought();
        Greet("Browsing");

        game.SkipUntil(() => visitor.Object.Position.Y < 0.55f);
        album.Write(FilmFromTheSide(game, visitor), "Visit-Steps-Down");

        void Greet(string moment)
        {
            visitor.Object.GetInChildren<VisitorGreetingSystem>()!.OnClicked();
            album.Take($"Visit-{moment}", after: 0.7f);
        }
    }

    /// <summary>Returns a contact sheet of close views of a visitor.</summary>
    static SKBitmap FilmFromTheSide(GameHost game, Visitor visitor)
    {
        var target = new RenderTarget(FrameWidth, FrameHeight);
        var wagon = World.Get<Wagon>()!;
        var side = wagon.Right * 3.2f - wagon.Forward * 1.2f;
        // The camera is made at the offset and looks at the origin. Adding the visitor's position
        // later moves it without turning it, so the angle of view stays the same.
        var camera = World.Add(Diorama.CreateCamera(new("", side, default, 36), target));
        camera.Get<Camera>()!.MinAspect = 0;

        var sheet = new ContactSheet(Columns, FrameWidth);
        // Sixteen frames at 0.08 s cover about 1.3 s, in two rows of eight.
        while (sheet.Count < Frames)
        {
            // Only X and Z follow the visitor; the fixed height lets the steps show as movement up
            // or down within the picture.
            camera.Position = visitor.Object.Position with { Y = 1.05f } + side;
            game.Play(SecondsBetweenFrames);
            using var frame = target.ReadPixels();
            sheet.Add(frame);
        }
        camera.Destroy();
        return sheet.Finish();
    }
}
