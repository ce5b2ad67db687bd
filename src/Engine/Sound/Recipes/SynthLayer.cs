using System.Buffers;
using System.Numerics;

namespace Engine;

/// <summary>A synthesizer layer of a sound recipe: an oscillator or noise source, filters and an envelope.</summary>
sealed class SynthLayer(SignalSource source) : RecipeLayer
{
    const float DefaultReleaseSeconds = 0.01f;  // just long enough to avoid a click

    readonly List<BiquadFilter> filters = [];
    RecipeValue attack = 0;                     // in seconds
    RecipeValue? release;                       // in seconds
    bool isEqualPowerRelease;
    RecipeValue vibratoRate = 0;                // in cycles per second
    RecipeValue vibratoDepth = 0;               // in semitones

    RecipeValue ReleaseOrDefault => release ?? DefaultReleaseSeconds;

    public override bool TrySetOption(string option, RecipeValue[] values)
    {
        switch (option, values)
        {
            case ("rise", [var seconds]):
                attack = seconds;
                return true;
            case ("fall" or "fade", [var seconds]):
                release = seconds;
                isEqualPowerRelease = option == "fade";
                return true;
            case ("wobble", [var rate, var depth]):
                vibratoRate = rate;
                vibratoDepth = depth;
                return true;
            case ("low", [var hertz]):
                filters.Add(new(FilterKind.LowPass, hertz));
                return true;
            case ("high", [var hertz]):
                filters.Add(new(FilterKind.HighPass, hertz));
                return true;
            case ("band", [var hertz, var q]):
                filters.Add(new(FilterKind.BandPass, hertz, q.Max()));
                return true;
            case ("peak", [var hertz, var q, var decibels]):
                filters.Add(new(FilterKind.Peak, hertz, q.Max(), decibels.Max()));
                return true;
            default:
                return base.TrySetOption(option, values);
        }
    }

    /// <summary>Returns the latest time, in seconds, at which a note of this synthesizer layer can end.</summary>
    public float GetLatestEnd(in Note note)
    {
        float secondsBeforeRelease = Hold?.Max(note.Duration) ?? attack.Max() + GetNaturalDecaySeconds(note);
        return note.Start + secondsBeforeRelease + ReleaseOrDefault.Max();
    }

    /// <summary>Renders one note of this synthesizer layer and adds its samples to the audio mixdown.</summary>
    public void Render(in Note note, Random random, MixdownBuffer mixdown)
    {
        int attackFrames = Mixer.ToFrames(attack.Pick(random).From);
        int releaseFrames = Mixer.ToFrames(ReleaseOrDefault.Pick(random).From);
        int framesBeforeRelease = Hold is { } hold
            ? Mixer.ToFrames(hold.Pick(random, note.Duration).From)
            : attackFrames + Mixer.ToFrames(GetNaturalDecaySeconds(note));
        int length = framesBeforeRelease + releaseFrames;

        var glide = Pitch.Pick(random, note.Pitch);
        float rate = vibratoRate.Pick(random).From;
        float depth = vibratoDepth.Pick(random).From;
        var pitch = new PitchCurve(note.Pitch, glide, length, rate, depth);

        // Sources may write whole SIMD vectors.
        int paddedLength = length + Vector<float>.Count - length % Vector<float>.Count;
        float[] rented = ArrayPool<float>.Shared.Rent(paddedLength);
        var padded = rented.AsSpan(0, paddedLength);
        padded.Clear();
        source.Render(padded, pitch, random);

        var samples = padded[..length];
        foreach (var filter in filters) filter.Apply(samples, note.Pitch, random);
        new Envelope(attackFrames, releaseFrames, isEqualPowerRelease).Apply(samples);

        mixdown.Add(Mixer.ToFrames(note.Start), samples, StereoGain.FromPan(note.Volume, note.Pan));
        ArrayPool<float>.Shared.Return(rented);
    }

    protected override void ScheduleOnce(List<ScheduledLayer> schedule, in Note note, Random random) =>
        schedule.Add(new(this, note, Seed: random.Next()));

    /// <summary>
    /// Returns the seconds for which a note's oscillator is left to ring out; 0 if the synthesizer layer has a release
    /// time.
    /// </summary>
    float GetNaturalDecaySeconds(in Note note) => release is null ? source.GetDecaySeconds(note.Pitch) : 0;
}
