using Engine;
using Framework;
using SkiaSharp;

namespace Game.Tests;

/// <summary>
/// Films dialogues line by line, of the people who come to the shop, or meet before it in the evening. The answers are
/// random. The filters are the names of nodes, and a place for those that can be anywhere.
/// </summary>
static class LinesFilm
{
    const int Columns = 4, FrameWidth = 480;
    const float SecondsPerLine = 1.2f;

    public static void Render(Album album)
    {
        var snippets = CMSManager.GetAtomsOfType<DialogSnippet>()
            .Where(static snippet => snippet.layer is DialogLayer.InShop || IsForEvening(snippet))
            .ToDictionary(static snippet => snippet.nodeName);

        TestCrowd.Invite(0);
        foreach (string node in album.Choose(snippets.Keys))
        {
            album.Game.FastForwardTo(SceneLoader.MAP_SCENE);
            Date.Today.Add(1);
            TestCrowd.PrepareDay(Weather.Sunny);
            var snippet = snippets[node];
            snippet.priority = 1;
            snippet.appearCondition = new();
            if (!IsForEvening(snippet)) snippet.appearTime = AppearTime.First;
            var people = FindPeople(node);
            album.Game.FastForwardTo(people?.sceneName?.Address ?? album.Place).OpenShop();
            if (IsForEvening(snippet)) CloseShop(album, people);
            album.Game.SkipUntil(() => DialogManager.Instance!.IsPlaying(snippet));
            album.Write(Film(album), $"Lines-{node}");
            snippet.priority = -1;
        }
    }

    static bool IsForEvening(DialogSnippet snippet) =>
        snippet is { layer: DialogLayer.Cutscene, appearTime: AppearTime.Last };

    /// <summary>Returns the people who meet for an evening's dialogue, or null for any other dialogue.</summary>
    static SceneObjectContentAtom? FindPeople(string node) =>
        CMSManager.TryGetFirstByPath<SceneObjectContentAtom>(node.Replace("Evening", "sceneObject"), out var people)
            ? people
            : null;

    /// <summary>Waits until the shop can be closed, lets the people of an evening's dialogue come, and closes it.</summary>
    static void CloseShop(Album album, SceneObjectContentAtom? people)
    {
        var isOpen = CMSManager.Get<ScriptableToggle>("toggle_BookshopOpen");
        album.Game.SkipUntil(() => Location.Current!.currentState >= LocationStateType.ClosingPhase && !isOpen.on);
        _ = people?.Spawn();
        album.Game.Play(3).Click("Close_left").Click("Close_right");
    }

    static SKBitmap Film(Album album)
    {
        var reader = new StoryPlayer(album.Game, new MousePlayer(album.Game), new(1));
        var view = UIManager.GetScreen<DialogBox>().View;
        var sheet = new ContactSheet(Columns, FrameWidth);
        LocalizedLine? shown = null;
        while (DialogManager.IsDialogRunning)
        {
            bool isShopOpen = DialogShopManager.dialogShopManager!.IsOpen;
            if (TestAdvice.Manager is { IsAwaitingAnswer: true } advice)
            {
                advice.Abort();
                advice.Close();
            }
            else if (shown != view.CurrentLocalizedLine || !view.IsActive || isShopOpen)
            {
                shown = view.CurrentLocalizedLine;
                album.Game.Play(SecondsPerLine);
                using var picture = album.TakeScreenshot();
                sheet.Add(picture);
                if (isShopOpen) reader.ReadOn();
            }
            else
            {
                album.Game.ConfirmPopUps();
                reader.ReadOn();
            }
        }
        return sheet.Finish();
    }
}
