namespace Engine;

/// <summary>Sounds that are turned up and down together.</summary>
public sealed class MixerGroup(string name)
{
    internal const float Open = 22_000;                 // hertz: higher than anyone hears

    readonly float[] input = new float[Mixer.BlockFrames * 2];
    volatile MixerGroup[] children = [];
    LowPass left, right;
    float gain = 1;

    public string Name => name;
    internal MixerParameter Volume { get; } = new(0, least: -80, most: 20);
    internal MixerParameter Cutoff { get; } = new(Open, least: 10, most: Open);

    public static implicit operator MixerGroup(string name) => Mixer.GetGroup(name);

    internal Span<float> Input(int frames) => input.AsSpan(0, frames * 2);

    internal void Add(MixerGroup child) => children = [.. children, child];

    internal MixerParameter? Find(ReadOnlySpan<char> parameter) => parameter switch
    {
        "Volume" => Volume,
        "Cutoff" => Cutoff,
        _ => null,
    };

    /// <summary>Adds what has come in, and the groups below, to the output; then the group is empty again.</summary>
    internal void FlowInto(Span<float> output)
    {
        var own = input.AsSpan(0, output.Length);
        foreach (var child in children) child.FlowInto(own);
        if (Cutoff.Value < Open) Muffle(own);

        float wanted = Volume.Value <= Volume.Least ? 0 : MathF.Pow(10, Volume.Value / 20);
        float step = (wanted - gain) / (own.Length / 2);
        for (int i = 0; i < own.Length; i += 2)
        {
            gain += step;
            output[i] += own[i] * gain;
            output[i + 1] += own[i + 1] * gain;
        }
        gain = wanted;
        own.Clear();
    }

    void Muffle(Span<float> samples)
    {
        float share = 1 - MathF.Exp(-MathF.Tau * Cutoff.Value / Mixer.SampleRate);
        for (int i = 0; i < samples.Length; i += 2)
        {
            samples[i] = left.Next(samples[i], share);
            samples[i + 1] = right.Next(samples[i + 1], share);
        }
    }

    /// <summary>Two steps of smoothing, one after the other.</summary>
    struct LowPass
    {
        float first, second;

        public float Next(float sample, float share)
        {
            const float Tiny = 1e-20f;                  // keeps fading numbers out of the range where processors are slow
            first += share * (sample - first) + Tiny;
            return second += share * (first - second);
        }
    }
}

/// <summary>A number of the mixer that others turn by its name.</summary>
sealed class MixerParameter(float value, float least, float most)
{
    public float Value { get; private set; } = value;
    public float Least => least;

    public bool TrySet(float value)
    {
        if (float.IsNaN(value)) return false;
        Value = Math.Clamp(value, least, most);
        return true;
    }
}
