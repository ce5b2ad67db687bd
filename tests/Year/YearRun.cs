using System.Diagnostics;
using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Year;

/// <summary>Plays one run of the real game without a window, day after day, and takes down what it brings.</summary>
sealed class YearRun(string playerName, int seed)
{
    public const string Attentive = "attentive", Careless = "careless";

    /// <summary>The dialogue with which the village unfolds.</summary>
    const string Ending = "Isolde_Unfold";

    /// <summary>The days at whose end a run of two years measures the memory in use, which must not grow.</summary>
    static readonly int[] daysOfMemory = [10, 2 * Date.DAYS_PER_YEAR];

    /// <summary>The time after which the runtime gives back the buffers that it keeps for the next save.</summary>
    static readonly TimeSpan bufferLifetime = TimeSpan.FromSeconds(65);

    readonly YearResult result = new();

    /// <summary>Plays a number of days, or to the first one that does not end.</summary>
    public YearResult Play(int days)
    {
        Console.SetOut(TextWriter.Null);            // silences the game's log
        Console.SetError(TextWriter.Null);
        Log.OnLine += NoteError;

        // With these, the same seed always leads to the same year.
        Rng.Source = new(seed);
        Rng.PresentationSource = new(seed);
        MainThread.WaitsForWorkers = true;
        ScriptableEvent.GetRealTime = static () => (float)Clock.UnscaledTime;
        GameHost.RecordInitialState();

        var watch = Stopwatch.StartNew();
        using var game = new GameHost { HasStory = true, BeginsAtFirstPlace = true, FrameSeconds = 0.1f };
        using var mouse = new MousePlayer(game);
        var diary = new StoryDiary(game);
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Rng.Source = new(seed);
        mouse.Press("Slot_1");

        var player = CreatePlayer(playerName, game, mouse, new(seed));
        for (int day = 1; day <= days; day++)
        {
            try
            {
                player.PlayDay();
            }
            catch (Exception fault)
            {
                result.Faults.Add($"day {day}: {fault}");
                break;
            }

            if (result.DayOfEnding is null && diary.Played.Contains(Ending)) result.DayOfEnding = day;
            if (YearTargets.Days.Contains(day)) result.Figures[day] = GetFigures(player);
            if (days >= daysOfMemory[^1] && daysOfMemory.Contains(day)) result.Memory[day] = MeasureMemory();
        }

        result.Seconds = watch.Elapsed.TotalSeconds;
        return result;
    }

    /// <param name="onPause">See <see cref="YearPlayer.OnPause"/>.</param>
    public static YearPlayer CreatePlayer(
        string name, GameHost game, MousePlayer mouse, Random random, Action? onPause = null) => name switch
        {
            Attentive => new AttentivePlayer(game, mouse, random) { OnPause = onPause },
            Careless => new CarelessPlayer(game, mouse, random) { OnPause = onPause },
            _ => throw new ArgumentException($"there is no player '{name}'"),
        };

    static Dictionary<string, int> GetFigures(YearPlayer player)
    {
        var week = StatisticsData.Instance.GetPastDays(7).Skip(1);
        return new()
        {
            ["money"] = Inventory.Instance.money,
            ["profit"] = player.Profit,
            ["sold"] = (int)MathF.Round((float)week.Average(static day => day.GetBooksSold(Genre.All))),
            ["things"] = CountOwned("property_AllItems") - CountOwned("property_Bookcase"),
            ["appeals"] = CountOwned("property_Appeal"),
            ["places"] = LocationTemplate.OnMap.Count(static place => place.IsAvailable),
            ["stamps"] = CMSManager.GetAtomsOfType<Challenge>().Count(static challenge => challenge.WasStampCollected),
        };
    }

    static long MeasureMemory()
    {
        GC.Collect();
        Thread.Sleep(bufferLifetime);
        return GC.GetTotalMemory(forceFullCollection: true);
    }

    static int CountOwned(string attribute)
    {
        var property = CMSManager.Get<BoostableAttribute>(attribute);
        return Slots.Instance.ownedItems.Items.Count(item => item.HasAttribute(property));
    }

    void NoteError(LogLevel level, string line)
    {
        if (level is LogLevel.Message or LogLevel.Warning) return;

        lock (result.Faults) result.Faults.Add($"logged: {line}");
    }
}
