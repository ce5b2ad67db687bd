using Engine;
using Game;
using Game.Tests;

namespace Crash;

/// <summary>A game process that saves one numbered state after another and reports each step on its output.</summary>
static class SavingProcess
{
    public const string Command = "save-for-ever";

    // The first words of the lines that it prints; the second is the number of a state.
    public const string Found = "found";
    public const string Mixed = "mixed";        // found, but with parts of different saves
    public const string Torn = "torn";          // found, but one of its files is damaged
    public const string Saving = "saving";
    public const string Saved = "saved";

    const int VariableCount = 20_000;
    const int Happening = 7;

    public static void Run(string folder, int slot)
    {
        StaticState.RecordInitialValues(typeof(World).Assembly);
        StaticState.RecordInitialValues(typeof(GameSave).Assembly);
        SaveInitialization.SaveSlotToLoadID = slot;
        using var game = new GameHost(folder);
        game.Until(static () => GameInitializerManaged.initialized);

        Report(JudgeLoadedRun(slot), GameState.GetInt("0"));
        for (int state = AdvanceState(); ; state++)
        {
            Report(Saving, state);
            var save = GameSave.Instance!.StageAndSaveAllLoadedInstances();
            AdvanceState();     // must not get into the save that is under way
            game.Until(() => save.IsCompleted);
            Report(Saved, state);
        }
    }

    static int AdvanceState()
    {
        int state = GameState.GetInt("0") + 1;
        for (int i = 0; i < VariableCount; i++) GameState.SetInt($"{i}", state);
        OccurrenceManager.Instance.SetOccured(Happening);
        return state;
    }

    static void Report(string message, int state) => Console.WriteLine($"{message} {state}");

    static string JudgeLoadedRun(int slot)
    {
        int state = GameState.GetInt("0");
        OccurrenceManager.Instance.TryGetOccurence(Happening, out var happening);
        bool isFromOneSave = (happening?.occurenceCount ?? 0) == state
            && Enumerable.Range(0, VariableCount).All(i => GameState.GetInt($"{i}") == state);
        if (!isFromOneSave) return Mixed;

        // The backup would hide a torn file.
        return SaveManager.HasBrokenSave(slot) ? Torn : Found;
    }
}
