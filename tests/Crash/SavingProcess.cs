using Framework;
using Game.Tests;

namespace Crash;

/// <summary>A game process that saves one numbered state after another and reports each step on its output.</summary>
static class SavingProcess
{
    public const string Command = "save-for-ever";

    const int VariableCount = 20_000;
    const int Happening = 7;

    public static void Run(string folder, int slot)
    {
        SaveInitialization.SaveSlotToLoadID = slot;
        using var game = new GameHost(folder);
        game.Until(static () => GameInitializerManaged.initialized);

        Reports.Write(JudgeLoadedRun(slot), GameState.GetInt("0"));
        for (int state = AdvanceState(); ; state++)
        {
            Reports.Write(Reports.Saving, state);
            var save = GameSave.Instance!.StageAndSaveAllLoadedInstances();
            AdvanceState();     // must not get into the save that is under way
            game.Until(() => save.IsCompleted);
            Reports.Write(Reports.Saved, state);
        }
    }

    static int AdvanceState()
    {
        int state = GameState.GetInt("0") + 1;
        for (int i = 0; i < VariableCount; i++) GameState.SetInt($"{i}", state);
        OccurrenceManager.Instance.SetOccured(Happening);
        return state;
    }

    static string JudgeLoadedRun(int slot)
    {
        int state = GameState.GetInt("0");
        OccurrenceManager.Instance.TryGetOccurence(Happening, out var happening);
        bool isFromOneSave = (happening?.occurenceCount ?? 0) == state
            && Enumerable.Range(0, VariableCount).All(i => GameState.GetInt($"{i}") == state);
        if (!isFromOneSave) return Reports.Mixed;

        // The backup would hide a torn file.
        return SaveManager.HasBrokenSave(slot) ? Reports.Torn : Reports.Found;
    }
}
