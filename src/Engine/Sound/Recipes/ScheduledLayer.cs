namespace Engine;

/// <summary>One note of one synthesizer layer, with its random seed, waiting to be rendered.</summary>
readonly record struct ScheduledLayer(SynthLayer Layer, Note Note, int Seed);
