namespace Engine;

/// <summary>A clip made from the parts that a recipe has written down.</summary>
sealed class RecipeClip : SoundClip
{
    readonly Part[] parts;
    readonly Room? room;

    /// <param name="repeatSeconds">When it begins again; 0 for what ends when it has died away.</param>
    public RecipeClip(string name, List<Part> parts, float repeatSeconds, Room? room) : this(name, parts, repeatSeconds, LatestEnd(parts, room), room) { }

    RecipeClip(string name, List<Part> parts, float repeatSeconds, float end, Room? room)
        : base(name, Frames(repeatSeconds > 0 ? repeatSeconds : end), repeatSeconds > 0 ? Frames(MathF.Max(end - repeatSeconds, 0)) : 0)
    {
        this.parts = [.. parts.OrderBy(part => part.Note.At)];
        this.room = room;
    }

    protected override void Make(SoundSamples samples)
    {
        var tape = new Tape(samples, room is null ? null : new Echoes(room));
        foreach (var part in parts)
        {
            tape.FinishBefore(Frames(part.Note.At));
            part.Layer.Make(part, tape);
        }
        tape.FinishAll();
    }

    static float LatestEnd(List<Part> parts, Room? room) => parts.Max(part => part.Layer.LatestEnd(part.Note)) + (room?.Seconds ?? 0);
    static new int Frames(float seconds) => (int)(seconds * Mixer.Rate);
}
