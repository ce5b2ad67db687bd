/*
 * Plays the chosen dialogues one by one, each on a new day with no crowd invited, and writes a
 * contact sheet for each. Render changes the snippet itself so that it can start, then opens the
 * shop; an evening dialogue also goes through CloseShop. Once the snippet is playing, Film
 * switches between photographing a new line and letting the reader go on, until no dialogue runs.
 */
using Engine;
using Framework;
using SkiaSharp;

namespace Game.Tests;

/// <summary>
/// Films dialogues of the people who come to the shop, or meet before it in the evening: a picture of each line, read
/// with random answers. The filters are the names of nodes, and a place.
/// </summary>
static class DialogueFilm
{
    const int Columns = 4, FrameWidth = 480;
    const float SecondsPerLine = 1.2f;

    public static void Render(Album album)
    {
        string place = album.Place;
        // A node name may occur only once among these snippets, since ToDictionary throws on a
        // duplicate key.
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
            // An evening snippet keeps AppearTime.Last, because IsForEvening reads it again below
            // to decide on CloseShop.
            if (!IsForEvening(snippet)) snippet.appearTime = AppearTime.First;
            album.Game.FastForwardTo(place).OpenShop();
            if (IsForEvening(snippet)) CloseShop(album, node);
            album.Game.SkipUntil(() => DialogManager.Instance!.IsPlaying(snippet));
            album.Write(Film(album), $"Dialogue-{node}");
            snippet.priority = -1;
        }
    }

    static bool IsForEvening(DialogSnippet snippet) =>
        snippet is { layer: DialogLayer.Cutscene, appearTime: AppearTime.Last };

    /// <summary>Waits until the shop can be closed, lets the people of an evening's dialogue come, and does.</summary>
    static void CloseShop(Album album, string node)
    {
        var isOpen = CMSManager.Get<ScriptableToggle>("toggle_BookshopOpen");
        album.Game.SkipUntil(() => Location.Current!.currentState >= LocationStateType.ClosingPhase && !isOpen.on);
        // The path of the people is the node's name with "Evening" replaced. If nothing is found
        // there, nobody is spawned and the doors are closed all the same.
        string prop = node.Replace("Evening", "sceneObject");
        if (CMSManager.TryGetFirstByPath<SceneObjectContentAtom>(prop, out var people)) _ = people.Spawn();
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
            // A line is photographed when it is new; the next pass finds it unchanged and reads
            // on. While the dialogue's shop is open this branch is taken every time, so it has to
            // read on itself, or the loop would not advance.
            if (shown != view.CurrentLocalizedLine || !view.IsActive || isShopOpen)
            {
                shown = view.CurrentLocalizedLine;
                album.Game.Play(SecondsPerLine);
                using var picture = album.TakeScreenshot();
                sheet.Add(picture);
                if (isShopOpen) reader.ReadOn();
            }
            else if (TestAdvice.Manager is { IsAwaitingAnswer: true } advice)
            {
                advice.Abort();
                advice.Close();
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
