using Engine;
using Framework;
using Game.Tests;

namespace Story;

/// <summary>The story as one random player meets it, reported in lines that begin with a word and a tab.</summary>
sealed class StoryRun(int seed)
{
    public const string Node = "node", Reached = "reached", Fault = "fault", Summary = "summary";

    const string LastScene = "Isolde_Sign";
    const string TextsOfJournal = "_Journal";
    const int Days = 224;                       // two years

    /// <summary>The chance that a restless player leaves the game after a move.</summary>
    const double ChanceOfLeaving = 0.002;

    readonly TextWriter output = Console.Out;
    readonly Random random = new(seed);
    int days;

    /// <summary>Plays two years of a new game, or to the first day that does not end.</summary>
    public void Play()
    {
        Console.SetOut(TextWriter.Null);            // silences the game's log
        Console.SetError(TextWriter.Null);
        Log.OnLine += ReportError;
        GameHost.RecordInitialState();

        using var game = new GameHost { HasStory = true, BeginsAtFirstPlace = true, FrameSeconds = 0.1f };
        var diary = new StoryDiary(game)
        {
            OnUntrueLine = line => Report(Fault, $"on day {days}, {line}"),
        };
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Rng.Source = new(seed);
        try
        {
            PlayDays(game, diary);
        }
        catch (Exception fault)
        {
            Report(Fault, $"on day {days}, {fault}");
        }

        foreach (string scenes in diary.FindScenesOutOfOrder()) Report(Fault, $"out of order: {scenes}");
        foreach (string node in StoryDiary.AllNodes)
        {
            if (!node.EndsWith(TextsOfJournal, StringComparison.Ordinal)) Report(Node, node);
        }
        foreach (string node in diary.ReachedNodes) Report(Reached, node);
        Report(Summary, $"{days} days, {diary.Played.Count} dialogues, {diary.ReachedNodes.Count} nodes");
    }

    void PlayDays(GameHost game, StoryDiary diary)
    {
        using var mouse = new MousePlayer(game);
        var player = new StoryPlayer(game, mouse, random)
        {
            Curiosity = random.NextDouble(),
            Skill = random.NextDouble(),
            Restlessness = random.Next(2) * ChanceOfLeaving,
        };
        game.Click("Slot_1");
        for (days = 0; days < Days; days++)
        {
            player.PlayDay();
            diary.ReadNewspaper();
        }

        if (!diary.Played.Contains(LastScene))
            Report(Fault, $"{LastScene} was never played. The last were {string.Join(", ", diary.Played.TakeLast(5))}");
    }

    void ReportError(LogLevel level, string line)
    {
        if (level is not (LogLevel.Message or LogLevel.Warning)) Report(Fault, $"on day {days}, logged: {line}");
    }

    void Report(string word, string text) => output.WriteLine($"{word}\t{text.ReplaceLineEndings(" ")}");
}
