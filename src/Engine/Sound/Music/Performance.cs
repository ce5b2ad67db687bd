namespace Engine;

/// <summary>A tune as the band plays it one time.</summary>
/// <param name="arrangement">What each instrument plays in each section, in order of time.</param>
/// <param name="seed">Decides what varies from note to note.</param>
sealed class Performance(
    Tune tune, List<(InstrumentPart Part, SectionPass Pass)> arrangement, float seconds, float restSeconds, int seed)
    : RecipeClip(tune.Name, seconds, TailSeconds, tune.Reverb, () => Schedule(arrangement, seed))
{
    const float TailSeconds = 6;                // longer than any instrument rings

    public IReadOnlyList<(InstrumentPart Part, SectionPass Pass)> Arrangement => arrangement;
    public int Seed => seed;
    public override float RestSeconds => restSeconds;

    public override SoundClip PerformAnew(int seed) => tune.Perform(seed);

    public override int FindEntrance(int frame) => arrangement
        .Select(static entry => Mixer.ToFrames(entry.Pass.Start))
        .Where(start => start >= frame)
        .DefaultIfEmpty(Frames)
        .Min();

    static List<ScheduledLayer> Schedule(List<(InstrumentPart Part, SectionPass Pass)> arrangement, int seed)
    {
        var schedule = new List<ScheduledLayer>();
        Random notes = new(seed), sounds = new(seed);
        foreach (var (part, pass) in arrangement)
        {
            foreach (var note in part.GetNotes(pass, notes)) part.Instrument.Schedule(schedule, note, sounds);
        }
        return schedule;
    }
}
