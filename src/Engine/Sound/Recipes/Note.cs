namespace Engine;

/// <summary>A note for a sound recipe to play: its start time, pitch, duration, volume and pan.</summary>
/// <param name="Start">In seconds from the start of the clip.</param>
/// <param name="Pitch">In hertz.</param>
/// <param name="Duration">In seconds.</param>
readonly record struct Note(float Start, float Pitch, float Duration, float Volume = 1, float Pan = 0)
{
    /// <summary>The note that a sound recipe plays as a sound effect, outside any tune: A4 for half a second.</summary>
    public static readonly Note Default = new(0, ChromaticScale.A4, 0.5f);
}
