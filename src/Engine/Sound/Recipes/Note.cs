namespace Engine;

/// <summary>Something to be played.</summary>
/// <param name="At">When, in seconds.</param>
/// <param name="Pitch">In hertz.</param>
/// <param name="Seconds">How long it is held.</param>
readonly record struct Note(float At, float Pitch, float Seconds, float Loudness = 1, float Pan = 0)
{
    /// <summary>For sounds that are played without a note.</summary>
    public static readonly Note Plain = new(0, ChromaticScale.A4, 0.5f);
}

/// <summary>One layer of a note, with the seed of all its chances.</summary>
readonly record struct Part(SourceLayer Layer, Note Note, int Seed);
