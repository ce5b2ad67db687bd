namespace Engine;

/// <summary>A sound clip that is synthesized from a sound recipe or a tune.</summary>
/// <param name="schedule">Lists the layers to render, with their start times. Called on a worker thread.</param>
sealed class RecipeClip(
    string name, float seconds, float tailSeconds, ReverbSettings? reverb, Func<List<ScheduledLayer>> schedule)
    : SoundClip(name, Mixer.ToFrames(seconds), Mixer.ToFrames(tailSeconds))
{
    protected override void Render(SampleBuffer samples)
    {
        var mixdown = new MixdownBuffer(samples, reverb is null ? null : new Reverb(reverb));
        foreach (var (layer, note, seed) in schedule().OrderBy(scheduled => scheduled.Note.Start))
        {
            mixdown.FlushBefore(Mixer.ToFrames(note.Start));
            layer.Render(note, new Random(seed), mixdown);
        }
        mixdown.FlushAll();
    }
}
