using System.Buffers;
using System.Numerics;

namespace Engine;

/// <summary>A source with its filters, rising and dying away.</summary>
sealed class SourceLayer(Source source) : Layer
{
    static readonly RecipeValue Unheard = 0.01f;             // seconds: whatever would break off falls at least this long

    readonly List<BiquadFilter> filters = [];
    RecipeValue rise = 0, wobblesPerSecond = 0, wobbleSteps = 0;
    RecipeValue? fall;
    bool fallsEvenly;

    public override bool TrySet(string word, RecipeValue[] values)
    {
        switch (word, values)
        {
            case ("rise", [var value]): rise = value; return true;
            case ("fall" or "fade", [var value]): (fall, fallsEvenly) = (value, word == "fade"); return true;
            case ("wobble", [var rate, var steps]): (wobblesPerSecond, wobbleSteps) = (rate, steps); return true;
            case ("low", [var hertz]): filters.Add(new(FilterKind.Low, hertz)); return true;
            case ("high", [var hertz]): filters.Add(new(FilterKind.High, hertz)); return true;
            case ("band", [var hertz, var width]): filters.Add(new(FilterKind.Band, hertz, width.Most())); return true;
            case ("peak", [var hertz, var width, var lift]): filters.Add(new(FilterKind.Peak, hertz, width.Most(), lift.Most())); return true;
            default: return base.TrySet(word, values);
        }
    }

    protected override void WriteOnce(List<Part> parts, in Note note, Random chance) => parts.Add(new(this, note, chance.Next()));

    /// <summary>When a note of this layer has died away, whatever chance makes of it.</summary>
    public float LatestEnd(in Note note) =>
        note.At + (Hold?.Most(note.Seconds) ?? rise.Most() + SecondsAlone(note)) + (fall ?? Unheard).Most();

    public void Make(in Part part, MixdownBuffer tape)
    {
        var (note, chance) = (part.Note, new Random(part.Seed));
        int rising = Frames(rise.Pick(chance)), falling = Frames((fall ?? Unheard).Pick(chance));
        int length = falling + (Hold is { } hold ? Frames(hold.Pick(chance, note.Seconds)) : rising + Frames(new(SecondsAlone(note))));
        var pitch = new PitchCurve(note.Pitch, Pitch.Pick(chance, note.Pitch), length, wobblesPerSecond.Pick(chance).From, wobbleSteps.Pick(chance).From);

        int paddedLength = length + Vector<float>.Count - length % Vector<float>.Count;
        float[] rented = ArrayPool<float>.Shared.Rent(paddedLength);
        var samples = rented.AsSpan(0, paddedLength);
        samples.Clear();
        source.Fill(samples, pitch, chance);
        samples = samples[..length];
        foreach (var filter in filters) filter.Apply(samples, note.Pitch, chance);
        Shape(samples, rising, samples[^falling..]);
        tape.Add(Frames(new(note.At)), samples, StereoGain.At(note.Loudness, note.Pan));
        ArrayPool<float>.Shared.Return(rented);
    }

    /// <summary>What rings by itself is left alone, unless the recipe lets it fall.</summary>
    float SecondsAlone(in Note note) => fall is null ? source.Seconds(note.Pitch) : 0;

    void Shape(Span<float> samples, int rising, Span<float> falling)
    {
        for (int i = 0; i < rising && i < samples.Length; i++) samples[i] *= MathF.Sin(MathF.PI / 2 * i / rising);
        for (int i = 0; i < falling.Length; i++)
        {
            float share = (float)(i + 1) / falling.Length;
            falling[i] *= fallsEvenly ? MathF.Cos(MathF.PI / 2 * share) : (1 - share) * (1 - share) * (1 - share);
        }
    }

    static int Frames(Glide seconds) => (int)(seconds.From * Mixer.SampleRate);
}
