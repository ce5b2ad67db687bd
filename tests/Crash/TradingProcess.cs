using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Crash;

/// <summary>
/// A game process that buys from the newspaper and changes the day, again and again. It saves while a purchase is
/// being revealed, and the game saves at each day change. The number of a state is a hash of all that the run holds.
/// </summary>
sealed class TradingProcess
{
    public const string Command = "trade-for-ever";

    const int Wealth = 1000;

    readonly TradingPlayer player;
    readonly GameHost game;
    TradingPlayer.Purchase? purchase;       // the latest
    int savedState;                         // or the one that is being saved

    TradingProcess(GameHost game, int foundState)
    {
        this.game = game;
        player = new(game, Random.Shared);
        savedState = foundState;
    }

    public static void Run(string folder, int slot)
    {
        SaveInitialization.SaveSlotToLoadID = slot;
        using var game = new GameHost(folder);
        game.Until(static () => GameInitializerManaged.initialized);
        int state = GetState(game);
        Reports.Write(SaveManager.HasBrokenSave(slot) ? Reports.Torn : Reports.Found, state);

        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click($"Slot_{slot}").UntilIn(SceneLoader.MAP_SCENE);
        new TradingProcess(game, state).Trade();
    }

    /// <summary>Returns the number of the present state, and keeps its description for whoever looks into a loss.</summary>
    static int GetState(GameHost game)
    {
        string account = RunAccount.Describe();
        int state = unchecked((int)JsonChecksum.Hash(account));
        string states = Directory.CreateDirectory(Path.Combine(game.Folder, "States")).FullName;
        File.WriteAllText(Path.Combine(states, $"{state}.txt"), account);
        return state;
    }

    void Trade()
    {
        GameSave.OnBeforeWritingToFile += ReportSave;
        while (true)
        {
            game.ConfirmPopUps();
            Reports.Write(Reports.Morning, GetState(game));
            GameState.SetBool("Tutorial", false);           // nothing is saved while one of its steps shows
            if (Inventory.Instance.money < Wealth) Inventory.Instance.money.Set(Wealth);

            purchase = player.Buy();
            game.Play(2 * Random.Shared.NextSingle());
            _ = GameSave.TrySave();
            FinishSave();
            player.PutPaperAway();

            player.GoToPlace();
            FinishSave();
            purchase = null;
            Location.Current!.FinishDay();
            game.UntilIn(SceneLoader.MAP_SCENE);
            FinishSave();
        }
    }

    /// <summary>Reports what is about to be saved, after the game has completed it.</summary>
    void ReportSave()
    {
        savedState = GetState(game);
        Reports.Write(purchase is { AddsUp: false } ? Reports.Mixed : Reports.Saving, savedState);
    }

    void FinishSave()
    {
        game.Until(static () => ManagedFileSystem.WhenIdle().IsCompleted);
        Reports.Write(Reports.Saved, savedState);
    }
}
