using Engine;
using Game;
using Game.Tests;

/// <summary>The story as one random player meets it.</summary>
sealed class StoryRun(int seed)
{
    const string LastScene = "Isolde_Sign";
    const int MaxDays = 250;
    const int DaysAfterwards = 10;

    public List<string> Faults { get; } = [];
    public StoryDiary Diary { get; private set; } = null!;
    public string[] Nodes { get; private set; } = [];
    public int Days { get; private set; }

    /// <summary>Plays a new game until some days after the last scene, or to the first day that does not end.</summary>
    public void Play()
    {
        Log.OnLine += CollectError;
        using var game = new GameHost { HasStory = true, BeginsAtFirstPlace = true, FrameSeconds = 0.1f };
        Diary = new(game);
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Nodes = [.. StoryDiary.AllNodes];
        Rng.Source = new(seed);

        var random = new Random(seed);
        using var player = new StoryPlayer(game, random) { Curiosity = random.NextDouble(), Skill = random.NextDouble() };
        try
        {
            game.Click("Slot_1");
            int end = MaxDays;
            for (Days = 0; Days < end; Days++)
            {
                player.PlayDay();
                if (end == MaxDays && Diary.Played.Contains(LastScene)) end = Days + DaysAfterwards;
            }
        }
        catch (Exception fault)
        {
            Faults.Add($"on day {Days}: {fault}");
        }

        if (!Diary.Played.Contains(LastScene)) Faults.Add($"never reached {LastScene}; the last were "
            + string.Join(", ", Diary.Played.TakeLast(5)));
        Faults.AddRange(Diary.FindScenesOutOfOrder());
        Log.OnLine -= CollectError;
    }

    void CollectError(LogLevel level, string line)
    {
        if (level is not (LogLevel.Message or LogLevel.Warning)) Faults.Add($"on day {Days}, logged: {line}");
    }
}
