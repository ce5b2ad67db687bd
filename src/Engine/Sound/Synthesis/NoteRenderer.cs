using System.Numerics;

namespace Engine;

/// <summary>
/// Renders one note of a synthesizer layer into the mixdown of its clip. It does so in short blocks, so that a note of
/// a minute takes no more memory than one of a second.
/// </summary>
/// <param name="startFrame">The sample frame of the clip at which the note starts.</param>
sealed class NoteRenderer(
    int startFrame, Signal signal, BiquadFilter[] filters, Envelope envelope, StereoGain gain)
{
    /// <summary>The length of a rendered block in sample frames. Only the last block of a note is shorter.</summary>
    public const int BlockFrames = 2048;

    int renderedFrames;

    /// <summary>Whether the whole note has been added to the mixdown.</summary>
    public bool IsFinished => renderedFrames == envelope.Frames;

    /// <summary>
    /// Renders the blocks of the note that start before a sample frame of the clip, and adds them to the mixdown.
    /// </summary>
    public void RenderUntil(int frame, MixdownBuffer mixdown)
    {
        Span<float> buffer = stackalloc float[BlockFrames];
        while (!IsFinished && startFrame + renderedFrames < frame)
        {
            int count = Math.Min(BlockFrames, envelope.Frames - renderedFrames);
            int vectorCount = (count + Vector<float>.Count - 1) / Vector<float>.Count;
            var wholeVectors = buffer[..(vectorCount * Vector<float>.Count)];
            wholeVectors.Clear();
            signal.AddNextBlock(wholeVectors);

            var block = wholeVectors[..count];
            foreach (var filter in filters) filter.Apply(block);
            envelope.Apply(block, renderedFrames);

            mixdown.Add(startFrame + renderedFrames, block, gain);
            renderedFrames += count;
        }
    }
}
