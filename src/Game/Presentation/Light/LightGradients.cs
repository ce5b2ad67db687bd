using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>
/// The light of a day from its beginning, 0, to its end, 1, and what falls from its sky. All colours and strengths stand in the
/// table of moods; this says which of its sections hold, and when.
/// </summary>
public sealed class LightGradients : Asset, IContentAtom, IWeightedAtom, IValidatable, IDestroyable
{
    public Conditional conditional = (Condition)true;
    public DynamicFloat weight = 1;
    public required string[] moods;                                                     // besides the season and the hour
    public WeatherTile? weatherObjectTemplate;
    public bool isRaining;
    public AudioEffect? sound;                                                          // of what falls, or blows
    public MixerFalloffPair[] _mixerFalloffPairs = [];
    public Dictionary<float, string> times = new() { [0] = "morning", [0.3f] = "noon", [0.58f] = "noon", [0.82f] = "dusk", [1] = "night" };

    (int Day, (float Time, Mood Mood)[] Hours) today = (-1, []);

    /// <summary>That of today.</summary>
    public static LightGradients? currentGradient { get; internal set; }

    /// <summary>The time that was shown last.</summary>
    public static float currentPosition { get; private set; }

    bool IDestroyable.IsDestroyed => false;
    public bool IsAvailable => conditional.Evaluate();
    public int GetWeight() => (int)MathF.Round(weight.currentValue);

    /// <summary>Drawn by lot, but the same day always gets the same light.</summary>
    public static bool TryQueryThis([NotNullWhen(true)] out LightGradients? gradients) =>
        CMSManager.TryGetWeightedAtomBySeed(static it => it.IsAvailable, static it => it.GetWeight(), Rng.Hash(Date.Today.ToSeed()), out gradients);

    /// <summary>A time of this day. The last days of a season already lean towards the next one.</summary>
    public static Mood MixMood(string time, params string[] moods)
    {
        var date = Date.Today;
        return In(date.SeasonAsEnum).BlendTowards(In(date.NextSeason), date.NextSeasonBlend);

        Mood In(Date.SeasonEnum season) => ModelLibrary.Moods.CreateMood([time, season.ToString().ToLowerInvariant(), .. moods]);
    }

    void IValidatable.Validate()
    {
        if (times.Count < 2) throw new ContentError("a day needs at least two times");
        foreach (string word in moods.Concat(times.Values))
            if (!ModelLibrary.Moods.HasTag(word)) throw new ContentError($"moods.txt has no section for '{word}'");
    }

    public void Apply(float perc)
    {
        currentPosition = perc;
        var (from, to, share) = Find(perc);
        ShaderManager.IsRaining = isRaining;
        ShaderManager.ApplyMoodBlend(from, to, share);
        (WeatherDisplayManager.densityMultiplier, WeatherDisplayManager.fallSpeedMultiplier) = (ShaderManager.WeatherDensity, ShaderManager.WeatherSpeed);
        WeatherDisplayManager.SetWeather(weatherObjectTemplate);
        foreach (var pair in _mixerFalloffPairs) pair.Apply(perc);
    }

    /// <summary>From the time that was shown last, evenly.</summary>
    /// <param name="duration">Seconds of game time.</param>
    public Tween ApplySmooth(float to, float duration)
    {
        float from = currentPosition;
        return Tween.Run(this, duration, share => Apply(float.Lerp(from, to, share)), Easing.Linear, inGameTime: true);
    }

    /// <summary>For what is painted once, and stays.</summary>
    public Mood GetMoodAt(float perc)
    {
        var (from, to, share) = Find(perc);
        return from.BlendTowards(to, share);
    }

    (Mood From, Mood To, float Share) Find(float perc)
    {
        if (today.Day != Date.Today.TotalDays) today = (Date.Today.TotalDays, [.. times.OrderBy(static it => it.Key).Select(it => (it.Key, MixMood(it.Value, moods)))]);
        var hours = today.Hours;
        int next = 1;
        while (next < hours.Length - 1 && hours[next].Time < perc) next++;
        var (from, to) = (hours[next - 1], hours[next]);
        return (from.Mood, to.Mood, Math.Clamp((perc - from.Time) / (to.Time - from.Time), 0, 1));
    }
}

/// <summary>Lets the hours turn a parameter of the mixer.</summary>
public sealed class MixerFalloffPair
{
    public required string setting;
    public required Curve _curve;
    public bool convertToLog;                   // it says shares, where the mixer wants decibels

    internal void Apply(float perc)
    {
        float value = MathF.Max(0, _curve.Evaluate(perc));
        Mixer.TrySetParameter(setting, convertToLog ? 20 * MathF.Log10(value) : value);
    }
}
