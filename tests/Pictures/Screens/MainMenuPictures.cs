using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Takes screenshots of the main menu without and with runs, and of the loading screen.</summary>
static class MainMenuPictures
{
    public static void Render(Album album)
    {
        var game = album.Game;
        album.Take("MainMenu-New", after: 1);

        AddRuns(game, (1, new(11, 2, 1), 51_600), (2, new(0, 1, 0), 2_700)).Hover("Slot_1");
        album.Take("MainMenu");

        game.Click("Delete_2");
        album.Take("MainMenu-Delete", after: 0.6f);

        game.Click("Cancel").Play(0.5f).Press(album.Gamepad, GamepadElement.DPadDown);
        album.Take("MainMenu-Gamepad", after: 0.6f);

        foreach (var state in new[] { SharingState.Shared, SharingState.Waiting, SharingState.OutOfReach })
        {
            World.GetAll<SharingDisplay>(activeOnly: true).Single().Show(state);
            album.Take($"MainMenu-{state}");
        }

        var local = new GameSave { currentDate = new(11, 2, 1), secondsPlayed = 51_600 };
        var cloud = new GameSave { currentDate = new(12, 2, 1), secondsPlayed = 53_825 };
        _ = SaveConflictQuestion.ShowConflictDialogAsync(local, cloud);
        album.TakeUnchecked("MainMenu-Cloud");
        game.Press(Key.Enter);

        _ = SaveConflictQuestion.AskToUpdateGame(local, cloud);
        album.TakeUnchecked("MainMenu-CloudLater");
        game.Press(Key.Enter);

        _ = SaveConflictQuestion.AskToKeepRun(local);
        album.TakeUnchecked("MainMenu-CloudRunGone");
        game.Press(Key.Enter);

        _ = SaveConflictQuestion.AskToRefillCloud();
        album.TakeUnchecked("MainMenu-CloudEmpty");
        game.Press(Key.Enter);

        AddRuns(game, (3, new(20, 0, 1), 30_300));
        GameResetter.LoadFromTemplate(CMSManager.Get<TemplateSave>(TemplateSave.NewGameName));
        album.TakeUnchecked("MainMenu-Replace");
        game.Press(Key.Enter);

        game.Click("Slot_1").Click("Slot_1");
        game.Until(static () => UIManager.loadingScreen is { IsActiveInWorld: true, Alpha: 1 });
        album.Take("Loading");
    }

    static GameHost AddRuns(GameHost game, params (int Slot, Date Date, int Seconds)[] runs)
    {
        long savedAt = new DateTime(2026, 3, 5, 14, 7, 0).ToBinary();
        foreach (var (id, date, seconds) in runs)
        {
            var save = TestShop.CreateRun(id, date, money: 1384);
            save.secondsPlayed = seconds;
            save.lastEdited = savedAt;
            ManagedFileSystem.FileHandler.WriteFileAsync(GameSave.ToSaveFile(id), save.ToText);
        }
        var loading = SaveManager.LoadAllSaves();
        return game.Until(() => loading.IsCompleted).Play(0.2f);
    }
}
