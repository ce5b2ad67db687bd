namespace Engine;

/// <summary>One note of one synthesizer layer, with its random seed, waiting to be rendered.</summary>
readonly record struct ScheduledLayer(SynthLayer Layer, Note Note, int Seed)
{
    /// <summary>Starts to render the note of the synthesizer layer.</summary>
    public NoteRenderer Begin() => Layer.Begin(Note, new Random(Seed));
}
