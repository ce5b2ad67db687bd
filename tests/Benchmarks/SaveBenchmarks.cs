using System.Diagnostics;
using System.Reflection;
using Engine;
using Game;
using Game.Tests;

namespace Benchmarks;

/// <summary>What saving, leaving and starting again cost, in the real game.</summary>
static class Savings
{
    const int Restarts = 200;

    public static void Run()
    {
        SaveLongRun();
        using var game = new GameHost();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        for (int i = 0; i < 50; i++) GoRound(game);                 // until all that is kept for good is there,
        LogReceiver.Receive(LogLevel.Message, new(' ', 400_000));   // and the log has all the room that it will ever take
        var (bytes, listeners) = (GC.GetTotalMemory(forceFullCollection: true), CountListeners());
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Restarts; i++) GoRound(game);
        Figure.Report("from the menu to the map and back through a restart", Stopwatch.GetElapsedTime(start).TotalMilliseconds / Restarts, 100, "ms");
        Figure.Report($"    memory that {Restarts} of them leave behind", (GC.GetTotalMemory(forceFullCollection: true) - bytes) / 1024.0, 200, "KB");
        Figure.Report("    and listeners", CountListeners() - listeners, 0, "");
    }

    /// <summary>A run of many days is loaded, and saved for the first time: whatever has to be compiled for that counts, too.</summary>
    static void SaveLongRun()
    {
        var (state, occurrences) = (new GameState(), new OccurrenceManager());
        for (int i = 0; i < 3000; i++) state.intDictionary[$"Variable_{i}"] = i;
        for (int i = 0; i < 5000; i++) occurrences.occurenceHashDictionary[i] = new() { date = i + 1 };
        string folder = Directory.CreateTempSubdirectory("benchmark").FullName;
        Directory.CreateDirectory(Path.Combine(folder, GameSave.SaveDirectory));
        File.WriteAllText(Path.Combine(folder, GameSave.ToSaveFile(1)), new GameSave { startScene = SceneLoader.MAP_SCENE }.WithObjects([state, occurrences]).ToText());
        using (var game = new GameHost(folder))
        {
            game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
            long start = Stopwatch.GetTimestamp();
            var save = GameSave.Instance!.StageAndSaveAllLoadedInstances();
            double longest = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            while (!save.IsCompleted)
            {
                start = Stopwatch.GetTimestamp();
                game.Play(0.001f);
                longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            Figure.Report("the longest frame while a long run is saved for the first time", longest, 4, "ms");
        }
        Directory.Delete(folder, recursive: true);
    }

    static void GoRound(GameHost game)
    {
        game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        game.Click("Escape").Click("Menu_To_Menu").Until(() => GameResetter.isReloading).UntilIn(SceneLoader.MAIN_MENU_SCENE);
    }

    static int CountListeners() => (
        from type in typeof(World).Assembly.GetTypes().Concat(typeof(GameSave).Assembly.GetTypes())
        where !type.ContainsGenericParameters
        from field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
        where field.FieldType.IsAssignableTo(typeof(Delegate))
        select (field.GetValue(null) as Delegate)?.GetInvocationList().Length ?? 0).Sum();
}
