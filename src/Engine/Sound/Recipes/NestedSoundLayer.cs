namespace Engine;

/// <summary>A layer of a sound recipe that plays another recipe, optionally at its own pitch and duration.</summary>
sealed class NestedSoundLayer(SoundRecipe sound) : RecipeLayer
{
    protected override void ScheduleOnce(List<ScheduledLayer> schedule, in Note note, Random random)
    {
        var nestedNote = note with
        {
            Pitch = Pitch.Pick(random, note.Pitch).From,
            Duration = Hold?.Pick(random, note.Duration).From ?? note.Duration,
        };
        sound.Schedule(schedule, nestedNote, random);
    }
}
