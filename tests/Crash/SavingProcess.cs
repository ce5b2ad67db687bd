using Engine;
using Game;
using Game.Tests;

namespace Crash;

/// <summary>A game that saves all the time, each time another state, and says so.</summary>
static class SavingProcess
{
    public const string Found = "found", Saving = "saving", Saved = "saved", Mixed = "mixed", Torn = "torn";
    const int Parts = 20_000, Happening = 7;

    public static void Run(string folder, int slot)
    {
        StaticState.RecordInitialValues(typeof(World).Assembly);
        StaticState.RecordInitialValues(typeof(GameSave).Assembly);
        SaveInitialization.SaveSlotToLoadID = slot;
        using var game = new GameHost(folder);
        game.Until(static () => GameInitializerManaged.initialized);
        Say(!IsWhole ? Mixed : SaveManager.HasBrokenSave(slot) ? Torn : Found, GameState.GetInt("0"));       // the second copy would hide a file that is torn
        for (int state = MoveOn(); ; state++)
        {
            Say(Saving, state);
            var save = GameSave.Instance!.StageAndSaveAllLoadedInstances();
            MoveOn();               // none of this belongs in the save that is under way
            game.Until(() => save.IsCompleted);
            Say(Saved, state);
        }
    }

    static int MoveOn()
    {
        int state = GameState.GetInt("0") + 1;
        for (int part = 0; part < Parts; part++) GameState.SetInt($"{part}", state);
        OccurrenceManager.Instance.SetOccured(Happening);
        return state;
    }

    static void Say(string what, int state) => Console.WriteLine($"{what} {state}");

    /// <summary>All parts of all objects come from the same save.</summary>
    static bool IsWhole
    {
        get
        {
            int state = GameState.GetInt("0");
            bool hasHappened = OccurrenceManager.Instance.TryGetOccurence(Happening, out var happening);
            return Enumerable.Range(0, Parts).All(part => GameState.GetInt($"{part}") == state) && (hasHappened ? happening!.occurenceCount : 0) == state;
        }
    }
}
