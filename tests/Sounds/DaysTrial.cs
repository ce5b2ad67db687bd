using Engine;
using Framework;
using Game.Tests;

/// <summary>
/// Plays many days of the real game without a window, and judges what is heard of its music and effects. Music must be
/// heard whole, and an effect that is heard often must not tire the ear.
/// </summary>
static class DaysTrial
{
    /// <summary>The days that somebody may play in an evening.</summary>
    public const int DaysOfEvening = 12;

    const double OftenInAnEvening = 100;
    const double Shrill = 0.5;                  // of the energy

    /// <summary>Plays the days and prints what was heard. Returns whether nothing was wrong with it.</summary>
    public static async Task<bool> Run(int days)
    {
        var output = Console.Out;
        Console.SetOut(TextWriter.Null);            // silences the game's log
        var diary = Play(days);
        Console.SetOut(output);

        List<string> faults = [];
        PrintMusic(diary, days, faults);
        await PrintEffects(diary, days, faults);

        Console.WriteLine(faults.Count == 0 ? "\nnothing is wrong" : "\nwrong:");
        foreach (string fault in faults) Console.WriteLine($"  {fault}");
        return faults.Count == 0;
    }

    static SoundDiary Play(int days)
    {
        using var game = new GameHost { HasStory = true, BeginsAtFirstPlace = true };

        // With these, every trial hears the same.
        Rng.Source = new(1);
        Rng.PresentationSource = new(1);
        MainThread.WaitsForWorkers = true;
        ScriptableEvent.GetRealTime = static () => (float)Clock.UnscaledTime;
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);

        // A person takes this long to read. Other simulated players are done at once, and hear little of the evening.
        using var mouse = new MousePlayer(game) { PageSeconds = 10, LineSeconds = 3 };
        mouse.Press("Slot_1");

        var diary = new SoundDiary(game);
        var player = new AttentivePlayer(game, mouse, new(1));
        for (int day = 0; day < days; day++) player.PlayDay();
        return diary;
    }

    static void PrintMusic(SoundDiary diary, int days, List<string> faults)
    {
        Console.WriteLine($"{"music",-24} seconds  a day  how often each section was heard");
        foreach (var piece in diary.Music.OrderByDescending(static piece => piece.Seconds))
        {
            string sections = string.Join("  ", piece.Sections.Select(static it => $"{it.Name} {it.Times:0.0}"));
            Console.WriteLine($"{piece.Name,-24} {piece.Seconds,7:0} {piece.Seconds / days,6:0}  {sections}");

            int unheard = piece.Sections.Count(static section => section.Times == 0);
            if (unheard > 0) faults.Add($"{piece.Name}: {unheard} sections were never heard");
        }

        var openings = diary.OpeningsInMornings;
        double openingsADay = (double)openings.Count / days;
        Console.WriteLine($"openings heard between closing time and the next place: {openingsADay:0.0} a morning");
        if (openingsADay > 1) faults.Add("more than one piece is heard to begin on an average morning");

        var repeated = openings.CountBy(static opening => opening).Where(static it => it.Value > 1);
        faults.AddRange(repeated.Select(static it => $"{it.Key.Piece} begins {it.Value} times on day {it.Key.Day}"));
    }

    static async Task PrintEffects(SoundDiary diary, int days, List<string> faults)
    {
        Console.WriteLine($"\n{"effect",-24}   a day  busiest  2-5 kHz  clips  pitch       volume");
        foreach (var effect in diary.Effects.OrderByDescending(static effect => effect.Times))
        {
            double timesADay = (double)effect.Times / days;
            double shrillness = await effect.MeasureShrillness();
            string times = $"{timesADay,7:0.0} {effect.TimesOnBusiestDay,8}";
            Console.WriteLine($"{effect.Name,-24} {times} {shrillness,8:0 %}  {effect.Variety}");

            if (timesADay * DaysOfEvening <= OftenInAnEvening) continue;
            if (shrillness > Shrill) faults.Add($"{effect.Name} is heard often, and shrill");
            if (effect.IsAlwaysTheSame) faults.Add($"{effect.Name} is heard often, and always the same");
        }
    }
}
