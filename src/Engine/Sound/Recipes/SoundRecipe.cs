namespace Engine;

/// <summary>How a sound is made: layers, laid over one another.</summary>
sealed class SoundRecipe(string name)
{
    public readonly List<Layer> Layers = [];
    public float Loudness = 1;
    public float RepeatSeconds;             // 0: it ends when it has died away
    public Room? Room;

    public void Write(List<Part> parts, Note note, Random chance)
    {
        note = note with { Loudness = note.Loudness * Loudness };
        foreach (var layer in Layers) layer.Write(parts, note, chance);
    }

    public SoundClip ToClip()
    {
        float end = Write().Max(part => part.Layer.LatestEnd(part.Note)) + (Room?.Seconds ?? 0);
        return RepeatSeconds > 0 ? new RecipeClip(name, RepeatSeconds, MathF.Max(end - RepeatSeconds, 0), Room, Write)
            : new RecipeClip(name, end, 0, Room, Write);
    }

    List<Part> Write()
    {
        var parts = new List<Part>();
        Write(parts, Note.Plain, new Random(1));
        return parts;
    }
}
