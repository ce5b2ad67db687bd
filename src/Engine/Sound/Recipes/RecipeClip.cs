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
        var upcoming = new Queue<ScheduledLayer>(schedule().OrderBy(static scheduled => scheduled.Note.Start));
        var sounding = new List<NoteRenderer>();
        while (!samples.IsComplete)
        {
            while (upcoming.TryPeek(out var next) && Mixer.ToFrames(next.Note.Start) < mixdown.ChunkEnd)
                sounding.Add(upcoming.Dequeue().Begin());

            foreach (var note in sounding) note.RenderUntil(mixdown.ChunkEnd, mixdown);
            sounding.RemoveAll(static note => note.IsFinished);
            mixdown.FlushChunk();
        }
    }
}
