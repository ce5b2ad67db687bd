using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Films how the village of Wrenfold stands up out of its page, as a contact sheet and as a picture every two seconds,
/// and shows what it is like to be there.
/// </summary>
static class UnfoldingFilm
{
    const int Columns = 5, FrameWidth = 480, FramesPerPicture = 4;
    const float SecondsBetweenFrames = 0.5f;

    public static void Render(Album album)
    {
        TestCrowd.PrepareDay(Weather.Sunny);
        GameState.SetBool("$wrenfoldOpen", false);
        GameState.SetBool("$wagonHome", false);
        var game = album.Game.FastForwardTo("Wrenfold");
        UIManager.SetUI(null);
        World.Get<TutorialNoteLayer>()!.Active = false;
        album.Take("Unfolding-Shut", after: 0.5f);

        var timeline = CMSManager.Get<Timeline>("timeline_Unfolding");
        GameState.SetBool("$wrenfoldOpen", true);
        CutsceneDialogueCommands.PlayTimeline(timeline.name, 0);

        var sheet = new ContactSheet(Columns, FrameWidth);
        for (float time = 0; time < timeline.Duration + 1; time += SecondsBetweenFrames)
        {
            game.Play(SecondsBetweenFrames);
            bool isPicture = (sheet.Count + 1) % FramesPerPicture == 0;
            var picture = isPicture ? album.TakeScreenshot() : game.TakeScreenshot();
            sheet.Add(picture);
            if (isPicture) album.Write(picture, $"Unfolding-{time + SecondsBetweenFrames:00}");
            else picture.Dispose();
        }
        album.Write(sheet.Finish(), "Unfolding-Sheet");

        GameState.SetBool("$wagonHome", true);
        game.Play(game.FrameSeconds).Until(() => SceneObjectLoadingFence.WhenLoaded().IsDone);
        album.Take("Unfolding-Homecoming", after: 0.5f);
    }
}
