namespace Engine;

/// <summary>One part of a sound: where it stands in a note, and how often it is repeated.</summary>
abstract class Layer
{
    RecipeValue at = 0, loudness = 1, pan = 0, times = 1, every = 0;

    protected RecipeValue Pitch { get; private set; } = RecipeValue.Note;
    protected RecipeValue? Hold { get; private set; }

    /// <summary>What a recipe says about the layer: a word, and its numbers.</summary>
    public virtual bool TrySet(string word, RecipeValue[] values)
    {
        switch (word, values)
        {
            case ("at", [var value]): at = value; return true;
            case ("loud", [var value]): loudness = value; return true;
            case ("pan", [var value]): pan = value; return true;
            case ("pitch", [var value]): Pitch = value; return true;
            case ("hold", [var value]): Hold = value; return true;
            case ("times", [var value]): times = value; return true;
            case ("every", [var value]): every = value; return true;
            default: return false;
        }
    }

    /// <summary>Adds all that has to be made for a note.</summary>
    public void Write(List<Part> parts, in Note note, Random chance)
    {
        float start = note.At + at.Pick(chance).From;
        for (int left = (int)MathF.Round(times.Pick(chance).From); left > 0; left--)
        {
            var own = note with { At = start, Loudness = note.Loudness * loudness.Pick(chance).From, Pan = note.Pan + pan.Pick(chance).From };
            WriteOnce(parts, own, chance);
            start += every.Pick(chance).From;
        }
    }

    protected abstract void WriteOnce(List<Part> parts, in Note note, Random chance);
}

/// <summary>Plays another sound.</summary>
sealed class SoundLayer(SoundRecipe sound) : Layer
{
    protected override void WriteOnce(List<Part> parts, in Note note, Random chance) => sound.Write(parts, note with
    {
        Pitch = Pitch.Pick(chance, note.Pitch).From,
        Seconds = Hold?.Pick(chance, note.Seconds).From ?? note.Seconds,
    }, chance);
}
