namespace Engine;

/// <summary>A sound clip that is synthesized from a sound recipe, or from the notes of a tune.</summary>
/// <param name="schedule">Lists the layers to render, with their start times. Called on a worker thread.</param>
class RecipeClip(
    string name, float seconds, float tailSeconds, ReverbSettings? reverb, Func<List<ScheduledLayer>> schedule)
    : SoundClip(name, Mixer.ToFrames(seconds), Mixer.ToFrames(tailSeconds))
{
    protected override void Render(SampleBuffer samples)
    {
        ScheduledLayer[] notes = [.. schedule().OrderBy(static scheduled => scheduled.Note.Start)];
        RenderFrom(samples.FirstFrame, notes, samples);

        // Music that rests after its end never comes back to what was before.
        if (samples.FirstFrame > 0 && RestSeconds == 0) RenderFrom(0, notes, samples);
    }

    /// <summary>
    /// Renders the clip from a sample frame to its end, or until the buffer is full. It begins with the first note that
    /// can still be heard at that frame, so that the result does not depend on where rendering began.
    /// </summary>
    void RenderFrom(int frame, ScheduledLayer[] notes, SampleBuffer samples)
    {
        float earliestEnd = (float)frame / Mixer.SampleRate - (reverb?.DecaySeconds ?? 0);
        var upcoming = new Queue<ScheduledLayer>(
            notes.Where(scheduled => scheduled.Layer.GetLatestEnd(scheduled.Note) > earliestEnd));
        int start = upcoming.TryPeek(out var first) ? Math.Min(Mixer.ToFrames(first.Note.Start), frame) : frame;

        var mixdown = new MixdownBuffer(samples, reverb is null ? null : new Reverb(reverb), start, frame);
        var sounding = new List<NoteRenderer>();
        while (!samples.IsComplete && mixdown.ChunkStart < samples.Frames)
        {
            while (upcoming.TryPeek(out var next) && Mixer.ToFrames(next.Note.Start) < mixdown.ChunkEnd)
                sounding.Add(upcoming.Dequeue().Begin());

            foreach (var note in sounding) note.RenderUntil(mixdown.ChunkEnd, mixdown);
            sounding.RemoveAll(static note => note.IsFinished);
            mixdown.FlushChunk();
        }
    }
}
