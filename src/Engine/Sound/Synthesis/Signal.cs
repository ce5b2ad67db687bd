namespace Engine;

/// <summary>
/// The raw mono audio signal of one note, roughly within -1..1, which is rendered in consecutive blocks.
/// </summary>
abstract class Signal
{
    /// <summary>Adds the next block of the audio signal to a mono buffer.</summary>
    /// <param name="block">
    /// All blocks are <see cref="NoteRenderer.BlockFrames"/> long, except for the last. Its length is a multiple of the
    /// SIMD vector width too.
    /// </param>
    public abstract void AddNextBlock(Span<float> block);
}
