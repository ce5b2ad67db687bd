namespace Engine;

/// <summary>The parsed definition of a sound effect or instrument: a list of layers that play together.</summary>
sealed class SoundRecipe(string name)
{
    const int Seed = 1;                         // fixed, so that a recipe always renders the same samples

    public readonly List<RecipeLayer> Layers = [];
    public float Volume = 1;
    public float LoopSeconds;                   // 0 for a sound that does not loop
    public ReverbSettings? Reverb;

    public string Name => name;

    /// <summary>Schedules all synthesizer layers of the sound for one played note, to be rendered later.</summary>
    public void Schedule(List<ScheduledLayer> schedule, Note note, Random random)
    {
        note = note with { Volume = note.Volume * Volume };
        foreach (var layer in Layers) layer.Schedule(schedule, note, random);
    }

    /// <summary>Creates a clip of the sound, long enough for all layers and the reverb. Renders nothing yet.</summary>
    public SoundClip ToClip()
    {
        float lastLayerEnd = ScheduleDefaultNote().Max(scheduled => scheduled.Layer.GetLatestEnd(scheduled.Note));
        float end = lastLayerEnd + (Reverb?.DecaySeconds ?? 0);

        float seconds = LoopSeconds > 0 ? LoopSeconds : end;
        float tailSeconds = MathF.Max(end - seconds, 0);
        return new RecipeClip(name, seconds, tailSeconds, Reverb, ScheduleDefaultNote);
    }

    List<ScheduledLayer> ScheduleDefaultNote()
    {
        var schedule = new List<ScheduledLayer>();
        Schedule(schedule, Note.Default, new Random(Seed));
        return schedule;
    }
}
