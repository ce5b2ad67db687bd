using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Takes screenshots of the windows with which translators check texts in place.</summary>
static class TextCheckPictures
{
    public static void Render(Album album)
    {
        var game = album.Game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        _ = GameState.SetDateTo(new(11, 1, 0));
        game.GoTo(SceneLoader.MAP_SCENE).Play(1).ConfirmPopUps();
        LocalizationManager.EnableDebugMode();
        UIManager.GetScreen<NewspaperUIManager>().Open();
        game.Play(1).Click("Next");
        album.TakeUnchecked("TextCheck-Newspaper", after: 0.5f);
        UIManager.GetScreen<NewspaperUIManager>().Close();

        game.FastForwardTo(album.Place).Play(1);
        game.Press(Key.LeftControl, Key.T).Click("Next");
        album.TakeUnchecked("TextCheck-Thing", after: 1);
        PopUpDisplayManager.ConfirmAll();

        game.Press(Key.LeftControl, Key.W).Click("Next");
        album.TakeUnchecked("TextCheck-Challenge", after: 1);

        game.Press(Key.LeftControl, Key.H);
        World.Get<LocaDebugDialogSnippetWindow>()!.RunCurrent();
        album.TakeUnchecked("TextCheck-Dialogue", after: 2);
        DialogManager.Instance!.dialogueRunner.Stop();

        World.Get<LocaDebugLongestLinePlayer>()!.PlayNext();
        album.TakeUnchecked("TextCheck-LongestLine", after: 4);
        UIManager.GetScreen<DialogBox>().View.ContinueLine();
        UIManager.GetScreen<DialogBox>().View.ContinueLine();

        game.Press(Key.LeftControl, Key.J);
        album.TakeUnchecked("TextCheck-LineOverHead", after: 0.5f);
        game.Press(Key.LeftControl, Key.J);

        LocaDebugShowAllGameplayEffects.Toggle();
        album.TakeUnchecked("TextCheck-Effects", after: 1);
        LocaDebugShowAllGameplayEffects.Toggle();

        game.Skip(0.5f).AskForAdvice("visitor_ShoreLeave").Play(1).Click("Next");
        album.TakeUnchecked("TextCheck-Book", after: 1);
    }
}
