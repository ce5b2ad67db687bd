/*
 * Measures saving a long run and going through many restarts, each in a game host of its own. For
 * the save, a large file is written first, loaded through the menu and saved again while frames go
 * on. For the restarts, memory and static listeners are counted before and after a series of equal
 * rounds, so that whatever grows from round to round shows up as a difference.
 */
using System.Diagnostics;
using System.Reflection;
using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Benchmarks;

/// <summary>Measures the frame time while saving, and the time and memory that restarts take.</summary>
static class SaveBenchmarks
{
    const int Restarts = 200;
    /// <summary>
    /// Private fields are included because the delegate behind an event is a private field.
    /// </summary>
    const BindingFlags StaticFields =
        BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static void Run()
    {
        // The save comes first because its figure is to include JIT compilation, which earlier
        // work in the process could take away.
        MeasureLongRunSave();
        MeasureRestarts();
    }

    static void MeasureRestarts()
    {
        using var game = new GameHost();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);

        // Warm-up: fills the caches, and grows the log's buffer to its final size.
        for (int i = 0; i < 50; i++) GoToMapAndBack(game);
        LogReceiver.Receive(LogLevel.Message, new(' ', 400_000));

        // Collecting before both readings leaves only memory that is still reachable, so the
        // difference is what the restarts hold on to.
        long bytes = GC.GetTotalMemory(forceFullCollection: true);
        int listeners = CountListeners();
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Restarts; i++) GoToMapAndBack(game);

        // This is a mean over all restarts, not a median, so one slow restart raises it by a 200th
        // of its excess.
        double milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds / Restarts;
        double leakedKilobytes = (GC.GetTotalMemory(forceFullCollection: true) - bytes) / 1024.0;
        Figure.Report("from the menu to the map and back through a restart", milliseconds, 100, "ms");
        // The limit covers all restarts together, about 1 KB for each.
        Figure.Report($"    memory that {Restarts} of them leave behind", leakedKilobytes, 200, "KB");
        Figure.Report("    and listeners", CountListeners() - listeners, 0, "");
    }

    /// <summary>Measures the longest frame during the first save of a long run, JIT compilation included.</summary>
    static void MeasureLongRunSave()
    {
        var state = new GameState();
        var occurrences = new OccurrenceManager();
        for (int i = 0; i < 3000; i++) state.intDictionary[$"Variable_{i}"] = i;
        for (int i = 0; i < 5000; i++) occurrences.occurenceHashDictionary[i] = new() { date = i + 1 };

        string folder = Directory.CreateTempSubdirectory("benchmark").FullName;
        Directory.CreateDirectory(Path.Combine(folder, GameSave.SaveDirectory));
        var longRun = new GameSave { startScene = SceneLoader.MAP_SCENE }.WithObjects([state, occurrences]);
        // The file must exist before the host starts on this folder, so that the first slot leads
        // into the long run.
        File.WriteAllText(Path.Combine(folder, GameSave.ToSaveFile(1)), longRun.ToText());

        using (var game = new GameHost(folder))
        {
            game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
            long start = Stopwatch.GetTimestamp();
            var save = GameSave.Instance!.StageAndSaveAllLoadedInstances();
            // The part of the save that runs before the call returns blocks the frame, so it is
            // the first candidate for the longest.
            double longest = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            while (!save.IsCompleted)
            {
                start = Stopwatch.GetTimestamp();
                // A tiny step of game time lets the save go on between frames, and the stopwatch
                // takes the real time of each step.
                game.Play(0.001f);
                longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            Figure.Report("the longest frame while a long run is saved for the first time", longest, 4, "ms");
        }
        // Comes after the block above, so that the host is disposed before its folder disappears.
        Directory.Delete(folder, recursive: true);
    }

    static void GoToMapAndBack(GameHost game)
    {
        game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        game.Click("Escape").Click("Menu_To_Menu");
        // Waits for the reload to begin before waiting for the menu, so that the round covers the
        // restart itself.
        game.Until(() => GameResetter.isReloading).UntilIn(SceneLoader.MAIN_MENU_SCENE);
    }

    /// <summary>
    /// Sums the handlers in all static delegate fields of the game and the engine: a null field
    /// counts 0, an event with two handlers counts 2. Types with open type parameters are left out,
    /// because their static fields cannot be read by reflection.
    /// </summary>
    static int CountListeners() => (
        from assembly in GameDefinition.Current.Assemblies.Append(typeof(World).Assembly)
        from type in assembly.GetTypes()
        where !type.ContainsGenericParameters
        from field in type.GetFields(StaticFields)
        where field.FieldType.IsAssignableTo(typeof(Delegate))
        select (field.GetValue(null) as Delegate)?.GetInvocationList().Length ?? 0).Sum();
}
