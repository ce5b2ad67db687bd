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

    // What keeps music from wearing out. The silence is a share of the time, the likeness one of the notes.
    const int MostTimesInAnEvening = 20;
    const double LeastSilence = 0.1, MostSilence = 0.25;
    const double MostAlike = 0.95;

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
        Console.WriteLine($"{"music",-24} seconds  a day  played  alike  how often each section was heard");
        foreach (var performances in diary.Music.GroupBy(static piece => piece.Name).OrderByDescending(GetSeconds))
        {
            double seconds = GetSeconds(performances), alike = FindGreatestLikeness([.. performances]);
            var sections = performances.SelectMany(static piece => piece.Sections).GroupBy(static it => it.Name).ToList();
            Console.WriteLine(
                $"{performances.Key,-24} {seconds,7:0} {seconds / days,6:0} {performances.Count(),7} {alike,6:0 %}  "
                + string.Join("  ", sections.Select(static section => $"{section.Key} {GetTimes(section):0.0}")));

            bool canBeWhole = performances.Count() > 1;         // a player may leave in the middle of the only one
            int unheard = sections.Count(static section => GetTimes(section) == 0);
            if (canBeWhole && unheard > 0) faults.Add($"{performances.Key}: {unheard} sections were never heard");
            if (alike > MostAlike) faults.Add($"{performances.Key}: two performances are {alike:0 %} alike");
        }

        var tunes = diary.Music.SelectMany(static piece => piece.Tunes).GroupBy(static it => it.Name)
            .OrderByDescending(GetTimes).ToList();
        Console.WriteLine("\ntunes heard most: "
            + string.Join("  ", tunes.Take(12).Select(static tune => $"{tune.Key} {GetTimes(tune):0.0}")));
        faults.AddRange(tunes.Where(static tune => GetTimes(tune) > MostTimesInAnEvening).Select(static tune =>
            $"the tune {tune.Key} is heard {GetTimes(tune):0} times"));

        double silence = diary.SecondsWithoutMusic / diary.Seconds;
        Console.WriteLine($"{diary.Seconds / 60:0} minutes, {silence:0 %} of them without music");
        if (silence is < LeastSilence or > MostSilence) faults.Add("there is too much music, or too little");

        var openings = diary.OpeningsInMornings;
        double openingsADay = (double)openings.Count / days;
        Console.WriteLine($"openings heard between closing time and the next place: {openingsADay:0.0} a morning");
        if (openingsADay > 1) faults.Add("more than one piece is heard to begin on an average morning");

        var repeated = openings.CountBy(static opening => opening).Where(static it => it.Value > 1);
        faults.AddRange(repeated.Select(static it => $"{it.Key.Piece} begins {it.Value} times on day {it.Key.Day}"));
    }

    static double GetSeconds(IEnumerable<HeardPiece> performances) =>
        performances.Sum(static piece => piece.Seconds);

    static double GetTimes(IEnumerable<(string Name, double Times)> heard) => heard.Sum(static it => it.Times);

    /// <summary>Returns the share of notes that the two most similar performances of a piece have in common.</summary>
    static double FindGreatestLikeness(HeardPiece[] performances) =>
    (
        from i in Enumerable.Range(0, performances.Length)
        from other in performances.Take(i)
        select performances[i].CompareWith(other)
    ).DefaultIfEmpty(0).Max();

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
