namespace Engine;

/// <summary>A clip made from the parts that a recipe writes down.</summary>
sealed class RecipeClip(string name, float seconds, float tailSeconds, Room? room, Func<List<Part>> write)
    : SoundClip(name, FramesOf(seconds), FramesOf(tailSeconds))
{
    protected override void Render(SampleBuffer samples)
    {
        var tape = new MixdownBuffer(samples, room is null ? null : new Echoes(room));
        foreach (var part in write().OrderBy(part => part.Note.At))
        {
            tape.FinishBefore(FramesOf(part.Note.At));
            part.Layer.Make(part, tape);
        }
        tape.FinishAll();
    }

    static int FramesOf(float seconds) => (int)(seconds * Mixer.SampleRate);
}
